namespace Engine;

/// <summary>Blends, steps and directions in the left-handed world. Fractions are clamped, so a blend reaches its end exactly.</summary>
[LuaBound]
public static class Maths
{
    [LuaBound] public static float Blend(float from, float to, float part) => part >= 1 ? to : part <= 0 ? from : from + (to - from) * part;

    [LuaBound] public static Vector3 Blend(Vector3 from, Vector3 to, float part) =>
        part >= 1 ? to : part <= 0 ? from : Vector3.Lerp(from, to, part);

    [LuaBound] public static Quaternion Blend(Quaternion from, Quaternion to, float part) =>
        part >= 1 ? to : part <= 0 ? from : Quaternion.Lerp(from, to, part);

    [LuaBound] public static Quaternion BlendRound(Quaternion from, Quaternion to, float part) =>
        part >= 1 ? to : part <= 0 ? from : Quaternion.Slerp(from, to, part);

    /// <summary>Blends directions on the sphere, and lengths linearly.</summary>
    [LuaBound] public static Vector3 BlendRound(Vector3 from, Vector3 to, float part)
    {
        float lengthFrom = from.Length(), lengthTo = to.Length(), angle = Angles.Between(from, to) * (MathF.PI / 180);
        if (part is <= 0 or >= 1 || lengthFrom < 1e-6f || lengthTo < 1e-6f || angle < 1e-4f || angle > MathF.PI - 1e-4f)
            return Blend(from, to, part);
        var direction = (from / lengthFrom * MathF.Sin((1 - part) * angle) + to / lengthTo * MathF.Sin(part * angle)) / MathF.Sin(angle);
        return direction * Blend(lengthFrom, lengthTo, part);
    }

    /// <summary>A point of the curve between two ends that a third point bends towards itself.</summary>
    public static Vector3 Bezier(Vector3 from, Vector3 bend, Vector3 to, float part) =>
        (1 - part) * (1 - part) * from + 2 * part * (1 - part) * bend + part * part * to;

    [LuaBound] public static float Towards(float from, float to, float step) =>
        MathF.Abs(to - from) <= step ? to : from + MathF.CopySign(step, to - from);

    [LuaBound] public static Vector3 Towards(Vector3 from, Vector3 to, float step)
    {
        var way = to - from;
        float length = way.Length();
        return length <= step || length == 0 ? to : from + way / length * step;
    }

    [LuaBound] public static Vector3 Limit(Vector3 value, float length) =>
        value.LengthSquared() > length * length ? value.Unit() * length : value;

    /// <summary>The direction alone. A zero vector stays zero.</summary>
    public static Vector3 Unit(this Vector3 value)
    {
        float length = value.Length();
        return length > 1e-5f ? value / length : Vector3.Zero;
    }

    /// <summary>The rotation whose forward axis points along a vector.</summary>
    [LuaBound] public static Quaternion Facing(Vector3 along) => Facing(along, Vector3.UnitY);

    [LuaBound] public static Quaternion Facing(Vector3 along, Vector3 up)
    {
        var forward = along.Unit();
        if (forward == Vector3.Zero)
            return Quaternion.Identity;
        var right = Vector3.Cross(up, forward).Unit();
        if (right == Vector3.Zero)
            right = Vector3.Cross(MathF.Abs(forward.Y) > 0.5f ? Vector3.UnitZ * -MathF.Sign(forward.Y) : Vector3.UnitY, forward).Unit();
        var above = Vector3.Cross(forward, right);
        return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            right.X, right.Y, right.Z, 0, above.X, above.Y, above.Z, 0, forward.X, forward.Y, forward.Z, 0, 0, 0, 0, 1)));
    }

    /// <summary>Where the way between two points leaves a circle on the ground, seen from inside; nothing when it does not.</summary>
    public static Vector3? ExitOfCircle(Vector3 from, Vector3 to, Vector3 centre, float radius)
    {
        var way = new Vector2(to.X - from.X, to.Z - from.Z);
        var start = new Vector2(from.X - centre.X, from.Z - centre.Z);
        float a = way.LengthSquared(), b = 2 * Vector2.Dot(start, way), c = start.LengthSquared() - radius * radius;
        float root = b * b - 4 * a * c;
        if (a < 1e-12f || root < 0)
            return null;
        float part = (-b + MathF.Sqrt(root)) / (2 * a);
        return part is >= 0 and <= 1 ? Vector3.Lerp(from, to, part) : null;
    }
}
