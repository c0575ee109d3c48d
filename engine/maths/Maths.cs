namespace Engine;

/// <summary>Blends, steps and directions in the left-handed world. Fractions are clamped, so a blend reaches its end exactly.</summary>
[LuaBound]
public static class Maths
{
    /// <summary>Part 0 gives the first value and 1 the second.</summary>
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

    /// <summary>Goes on by at most step, without overshoot.</summary>
    [LuaBound] public static float Towards(float from, float to, float step) =>
        MathF.Abs(to - from) <= step ? to : from + MathF.CopySign(step, to - from);

    [LuaBound] public static Vector3 Towards(Vector3 from, Vector3 to, float step)
    {
        var way = to - from;
        float length = way.Length();
        return length <= step || length == 0 ? to : from + way / length * step;
    }

    /// <summary>The same direction, but no longer than this.</summary>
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

/// <summary>Angles in degrees: pitch (x, positive looks down), yaw (y, positive turns +z towards +x), roll (z).</summary>
[LuaBound]
public static class Angles
{
    const float WholeWithin = 0.001f;

    [LuaBound] public static Quaternion ToRotation(Vector3 angles)
    {
        var radians = angles * (MathF.PI / 180);
        return Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z);
    }

    /// <summary>Rounding errors would make the whole degrees that callers compare or cut to integers wrong by one, so they are put right.</summary>
    [LuaBound] public static Vector3 FromRotation(Quaternion rotation)
    {
        var (x, y, z, w) = (rotation.X, rotation.Y, rotation.Z, rotation.W);
        float sine = Math.Clamp(2 * (w * x - y * z), -1, 1);
        float pitch = MathF.Asin(sine), yaw, roll;
        if (MathF.Abs(sine) > 0.999999f)
        {
            // looking straight up or down, yaw and roll are one turn: all of it counts as yaw
            (yaw, roll) = (MathF.Atan2(2 * (w * y - x * z), 1 - 2 * (y * y + z * z)), 0);
        }
        else
        {
            yaw = MathF.Atan2(2 * (x * z + w * y), 1 - 2 * (x * x + y * y));
            roll = MathF.Atan2(2 * (x * y + w * z), 1 - 2 * (x * x + z * z));
        }
        var degrees = new Vector3(pitch, yaw, roll) * (180 / MathF.PI);
        return Wrap(new Vector3(Tidy(degrees.X), Tidy(degrees.Y), Tidy(degrees.Z)));
    }

    /// <summary>Brings each angle into 0 ≤ a &lt; 360.</summary>
    [LuaBound] public static Vector3 Wrap(Vector3 angles) => new(Wrap(angles.X), Wrap(angles.Y), Wrap(angles.Z));

    [LuaBound] public static float Wrap(float angle)
    {
        if (angle is >= 0 and < 360)
            return angle;
        angle %= 360;
        if (angle < 0)
            angle += 360;
        return angle >= 360 ? 0 : angle + 0f;
    }

    /// <summary>The short way from one angle to another, from −180 to 180.</summary>
    [LuaBound] public static float Difference(float from, float to)
    {
        float difference = Wrap(to - from);
        return difference > 180 ? difference - 360 : difference;
    }

    /// <summary>Part 0 gives the first angle and 1 the second, by the short way.</summary>
    [LuaBound] public static float Blend(float from, float to, float part) => from + Difference(from, to) * Math.Clamp(part, 0, 1);

    /// <summary>Turns towards an angle by at most <paramref name="step"/>, without overshoot.</summary>
    [LuaBound] public static float Towards(float from, float to, float step)
    {
        float difference = Difference(from, to);
        return MathF.Abs(difference) <= step ? to : from + MathF.CopySign(step, difference);
    }

    /// <summary>In degrees, from 0 to 180.</summary>
    [LuaBound] public static float Between(Vector3 a, Vector3 b)
    {
        float lengths = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / lengths, -1, 1)) * (180 / MathF.PI);
    }

    [LuaBound] public static float Between(Quaternion a, Quaternion b)
    {
        float dot = MathF.Min(MathF.Abs(Quaternion.Dot(a, b)), 1);
        return dot > 0.999999f ? 0 : MathF.Acos(dot) * 2 * (180 / MathF.PI);
    }

    static float Tidy(float degrees)
    {
        float whole = MathF.Round(degrees);
        return MathF.Abs(degrees - whole) <= WholeWithin ? whole : degrees;
    }
}
