using Engine.Lua;

namespace Engine;

// What can be hit: the shapes that content gives to objects.

/// <summary>
/// A shape that rays and other colliders can meet. It follows its transform, scale included. When at least one of two that
/// meet is a trigger, both sides hear of it: see <see cref="Component.OnEntered"/>.
/// </summary>
[LuaBound]
public abstract class Collider : Component
{
    /// <summary>Shapes meet when they reach twice as far into each other: neighbours on a grid, whose sides touch, do not.</summary>
    private protected const float Skin = 0.01f;

    Bounds bounds;
    int measuredAt = -1;

    [InContent(Name = "trigger")]
    public bool IsTrigger { get; set; }

    /// <summary>A box along the axes of the world around the whole shape.</summary>
    [LuaHidden]
    public Bounds WorldBounds
    {
        get
        {
            Update();
            return bounds;
        }
    }

    /// <summary>Corners in the world; the shape is their hull, blown up by <see cref="Margin"/>.</summary>
    private protected Vector3[] Hull { get; set; } = [];

    private protected float Margin { get; set; }

    /// <summary>Where the index of shapes keeps it.</summary>
    internal CellRange Cells { get; set; }

    /// <summary>The last query that looked at it, so that none does twice.</summary>
    internal int SeenBy { get; set; }

    /// <summary>Waits for its place in the index.</summary>
    internal bool IsMarked { get; set; }

    /// <summary>Has moved since the last physics step.</summary>
    internal bool HasMoved { get; set; }

    /// <param name="along">Need not have length 1.</param>
    [LuaHidden]
    public bool Ray(Vector3 from, Vector3 along, float length, out Hit hit)
    {
        var direction = Vector3.Normalize(along);
        float distance = IsOn ? Strike(from, direction) : -1;
        hit = new Hit(from + direction * distance, distance, this);
        return distance >= 0 && distance <= length;
    }

    /// <summary>The distance at which a ray enters the shape; negative or no number when it misses or starts inside.</summary>
    internal abstract float Strike(Vector3 from, Vector3 direction);

    internal bool Meets(Collider other) =>
        other is MeshShape { IsConvex: false } mesh ? mesh.Meets(ShapeHull(), Margin) : Meets(other.ShapeHull(), other.Margin);

    /// <summary>Whether the hull of some points, blown up by a radius, reaches into the shape.</summary>
    internal virtual bool Meets(ReadOnlySpan<Vector3> hull, float radius) => IsNear(ShapeHull(), hull, Margin + radius);

    private protected static bool IsNear(ReadOnlySpan<Vector3> a, ReadOnlySpan<Vector3> b, float distance) =>
        Hulls.Distance(a, b) <= MathF.Max(distance - 2 * Skin, 0) + 1e-5f;

    /// <summary>Brings <see cref="Hull"/> and <see cref="Margin"/> in line with the transform.</summary>
    private protected abstract void Measure();

    /// <summary>To be called when the shape itself has changed.</summary>
    private protected void Reshape()
    {
        measuredAt = -1;
        if (IsOn)
            Shapes.Mark(this);
    }

    protected override void OnEnabled()
    {
        Transform.Moved += Reshape;
        Shapes.Mark(this);
    }

    protected override void OnDisabled()
    {
        Transform.Moved -= Reshape;
        Shapes.Remove(this);
    }

    ReadOnlySpan<Vector3> ShapeHull()
    {
        Update();
        return Hull;
    }

    void Update()
    {
        // the version only counts on when somebody has read the place
        _ = Transform.Position;
        if (measuredAt == Transform.Version)
            return;
        measuredAt = Transform.Version;
        Measure();
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var corner in Hull)
            (min, max) = (Vector3.Min(min, corner), Vector3.Max(max, corner));
        bounds = new Bounds(min - new Vector3(Margin), max + new Vector3(Margin));
    }
}

/// <summary>
/// Marks an object whose colliders belong together: it hears their notices, and they never meet each other. It moves with its
/// transform alone; the settings are kept for whoever reads them.
/// </summary>
[InContent]
public sealed class Body : Component
{
    public bool IsKinematic, UsesGravity = true, IsFrozen;
}

[InContent, LuaBound]
public sealed class BoxShape : Collider
{
    public Vector3 Size
    {
        get;
        set
        {
            field = value;
            Reshape();
        }
    } = Vector3.One;

    public Vector3 Centre
    {
        get;
        set
        {
            field = value;
            Reshape();
        }
    }

    Vector3 HalfSize => Vector3.Abs(Size * Transform.WorldScale) / 2;

    /// <summary>A box without height is a plane, which rays meet all the same.</summary>
    internal override float Strike(Vector3 from, Vector3 direction)
    {
        var back = Quaternion.Conjugate(Transform.Rotation);
        var start = Vector3.Transform(from - Transform.ToWorld(Centre), back);
        return Bounds.Around(Vector3.Zero, HalfSize * 2).Crosses(start, Vector3.Transform(direction, back), out float enter, out _) ? enter : -1;
    }

    private protected override void Measure()
    {
        if (Hull.Length == 0)
            Hull = new Vector3[8];
        Margin = Skin;
        var place = Transform.ToWorld(Centre);
        var inner = Bounds.Around(Vector3.Zero, Vector3.Max(HalfSize - new Vector3(Skin), Vector3.Zero) * 2);
        for (int i = 0; i < 8; i++)
            Hull[i] = place + Vector3.Transform(inner.Corner(i), Transform.Rotation);
    }
}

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

/// <summary>An upright capsule. Its height includes the round ends.</summary>
[InContent, LuaBound]
public class CapsuleShape : RoundShape
{
    public float Height
    {
        get;
        set
        {
            field = value;
            Reshape();
        }
    } = 2;

    private protected override float HalfLine => Height / 2;
}

/// <summary>The capsule of a unit that walks. It can be hit, and never holds back a position that somebody sets.</summary>
[InContent, LuaBound]
public sealed class CharacterCapsule : CapsuleShape
{
    /// <summary>Units are set on the ground by rays and not pushed against it, so their capsules never notice it.</summary>
    public bool IsGrounded => false;
}
