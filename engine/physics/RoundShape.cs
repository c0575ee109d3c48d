using Engine.Lua;

namespace Engine;

/// <summary>Everything within a radius of a point, or of a line that stands upright in the object.</summary>
[LuaBound]
public abstract class RoundShape : Collider
{
    public float Radius
    {
        get;
        set
        {
            field = value;
            Reshape();
        }
    } = 0.5f;

    public Vector3 Centre
    {
        get;
        set
        {
            field = value;
            Reshape();
        }
    }

    /// <summary>Half of the line's length, before scale.</summary>
    private protected virtual float HalfLine => 0;

    internal override float Strike(Vector3 from, Vector3 direction)
    {
        _ = WorldBounds;
        Vector3 foot = Hull[0], line = Hull[1] - foot, start = from - foot;
        float length = line.Length();
        if (length > 1e-6f)
        {
            // first the endless cylinder round the line, as seen along it
            var axis = line / length;
            float startAlong = Vector3.Dot(start, axis), wayAlong = Vector3.Dot(direction, axis);
            float distance = Enter(start - axis * startAlong, direction - axis * wayAlong, Margin);
            float height = startAlong + wayAlong * distance;
            if (height >= 0 && height <= length)
                return distance;
            // beyond its ends, or along the line, the ray can only enter through a cap
            if (float.IsFinite(height) ? height > length : wayAlong < 0)
                start -= line;
        }
        return Enter(start, direction, Margin);
    }

    private protected override void Measure()
    {
        if (Hull.Length == 0)
            Hull = new Vector3[2];
        var scale = Vector3.Abs(Transform.WorldScale);
        Margin = Radius * (HalfLine > 0 ? MathF.Max(scale.X, scale.Z) : MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z)));
        var (place, half) = (Transform.ToWorld(Centre), Transform.Up * MathF.Max(HalfLine * scale.Y - Margin, 0));
        (Hull[0], Hull[1]) = (place - half, place + half);
    }

    /// <summary>Where a ray comes within a radius of the origin; no number when it never does.</summary>
    static float Enter(Vector3 start, Vector3 way, float radius)
    {
        float a = way.LengthSquared(), b = Vector3.Dot(start, way), c = start.LengthSquared() - radius * radius;
        return (-b - MathF.Sqrt(b * b - a * c)) / a;
    }
}

[InContent, LuaBound]
public sealed class SphereShape : RoundShape;
