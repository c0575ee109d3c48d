using Engine.Lua;

namespace Engine;

/// <summary>The triangles of a mesh, hit from both sides, or the hull of its corners.</summary>
[InContent, LuaBound]
public sealed class MeshShape : Collider
{
    TriangleTree? triangles;

    /// <summary>Filled up to its hull: needed for shapes that move among other meshes.</summary>
    [InContent(Name = "convex")]
    public bool IsConvex
    {
        get;
        set
        {
            field = value;
            Reshape();
        }
    }

    public Mesh? Mesh
    {
        get;
        set
        {
            field = value;
            triangles = null;
            Reshape();
        }
    }

    TriangleTree Triangles => triangles ??= TriangleTree.Of(Mesh);

    internal override float Strike(Vector3 from, Vector3 direction)
    {
        // the way is not made a unit again, so distances along it stay those of the world
        var start = Transform.ToLocal(from);
        return Triangles.Strike(start, Transform.ToLocal(from + direction) - start);
    }

    internal override bool Meets(ReadOnlySpan<Vector3> hull, float radius)
    {
        if (IsConvex)
            return base.Meets(hull, radius);
        var scale = Vector3.Abs(Transform.WorldScale);
        var reach = new Vector3(radius / MathF.Max(MathF.Min(scale.X, MathF.Min(scale.Y, scale.Z)), 1e-6f));
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var corner in hull)
        {
            var point = Transform.ToLocal(corner);
            (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
        }
        Span<Vector3> triangle = stackalloc Vector3[3];
        foreach (int index in Triangles.Near(new Bounds(min - reach, max + reach)))
        {
            for (int i = 0; i < 3; i++)
                triangle[i] = Transform.ToWorld(Triangles.Corner(index, i));
            if (IsNear(triangle, hull, radius))
                return true;
        }
        return false;
    }

    private protected override void Measure()
    {
        int count = IsConvex ? Triangles.Points.Length : 8;
        if (Hull.Length != count)
            Hull = new Vector3[count];
        for (int i = 0; i < count; i++)
            Hull[i] = Transform.ToWorld(IsConvex ? Triangles.Points[i] : Triangles.Bounds.Corner(i));
    }
}
