using Engine.Lua;

namespace Engine;

/// <summary>The triangles of a mesh, hit from both sides, or the hull of its corners.</summary>
[InContent, LuaBound]
public sealed class MeshShape : Collider
{
    TriangleTree? triangles;
    bool isConvex;

    /// <summary>Filled up to its hull: needed for shapes that move among other meshes.</summary>
    [InContent(Name = "convex")]
    public bool IsConvex
    {
        get => isConvex;
        set
        {
            isConvex = value;
            Reshape();
        }
    }

    [LuaHidden]
    public TriangleTree? Triangles
    {
        get => triangles;
        set
        {
            triangles = value;
            Reshape();
        }
    }

    internal override float Strike(Vector3 from, Vector3 direction)
    {
        // the way is not made a unit again, so distances along it stay those of the world
        var start = Transform.ToLocal(from);
        return triangles?.Strike(start, Transform.ToLocal(from + direction) - start) ?? -1;
    }

    internal override bool Meets(ReadOnlySpan<Vector3> hull, float radius)
    {
        if (isConvex || triangles == null)
            return triangles != null && base.Meets(hull, radius);
        var scale = Vector3.Abs(Transform.WorldScale);
        var reach = new Vector3(radius / MathF.Max(MathF.Min(scale.X, MathF.Min(scale.Y, scale.Z)), 1e-6f));
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var corner in hull)
        {
            var point = Transform.ToLocal(corner);
            (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
        }
        Span<Vector3> triangle = stackalloc Vector3[3];
        foreach (int index in triangles.Near(new Bounds(min - reach, max + reach)))
        {
            for (int i = 0; i < 3; i++)
                triangle[i] = Transform.ToWorld(triangles.Corner(index, i));
            if (IsNear(triangle, hull, radius))
                return true;
        }
        return false;
    }

    private protected override void Measure()
    {
        int count = triangles == null ? 0 : isConvex ? triangles.Points.Length : 8;
        if (Hull.Length != count)
            Hull = new Vector3[count];
        for (int i = 0; i < count; i++)
            Hull[i] = Transform.ToWorld(isConvex ? triangles!.Points[i] : triangles!.Bounds.Corner(i));
    }

    protected internal override void OnCopied(Component original, ObjectCopy copy)
    {
        base.OnCopied(original, copy);
        (Triangles, IsConvex) = (((MeshShape)original).triangles, ((MeshShape)original).isConvex);
    }
}
