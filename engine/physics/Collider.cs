using Engine.Lua;

namespace Engine;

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
