using System.Runtime.CompilerServices;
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

/// <summary>Triangles sorted into nested boxes, so that a ray or a box has to look at few of them.</summary>
public sealed class TriangleTree
{
    const int LeafSize = 4;

    static readonly ConditionalWeakTable<Mesh, TriangleTree> Trees = [];
    static readonly TriangleTree Empty = new([], []);

    /// <summary>A box over some triangles. What lies in it follows, up to <paramref name="End"/>; a leaf has nothing in it.</summary>
    readonly record struct Node(Bounds Bounds, int First, int Count, int End);

    readonly Vector3[] points;
    readonly int[] corners, order;
    readonly List<Node> nodes = [];
    readonly List<int> near = [];

    /// <param name="corners">Three indices of points for each triangle.</param>
    public TriangleTree(Vector3[] points, int[] corners)
    {
        (this.points, this.corners) = (points, corners);
        order = [.. Enumerable.Range(0, corners.Length / 3)];
        if (order.Length > 0)
            Build(0, order.Length, new float[order.Length]);
    }

    /// <summary>The tree of a mesh, which all shapes of that mesh share. Making one for a large ground takes a while: any thread may do it.</summary>
    public static TriangleTree Of(Mesh? mesh) => mesh == null ? Empty : Trees.GetValue(mesh, static mesh =>
        new TriangleTree([.. mesh.Vertices.ToArray().Select(vertex => vertex.Position)], mesh.Indices.ToArray()));

    public ReadOnlySpan<Vector3> Points => points;
    public Bounds Bounds => nodes.Count > 0 ? nodes[0].Bounds : default;

    internal Vector3 Corner(int triangle, int number) => points[corners[triangle * 3 + number]];

    /// <summary>How often the way must be gone to meet the first triangle; −1 when it meets none.</summary>
    internal float Strike(Vector3 from, Vector3 way)
    {
        float best = float.MaxValue;
        for (int i = 0; i < nodes.Count;)
        {
            var node = nodes[i];
            if (!node.Bounds.Crosses(from, way, out float enter, out float leave) || enter > best || leave < 0)
            {
                i = node.End;
                continue;
            }
            if (node.End == ++i)
            {
                for (int k = node.First; k < node.First + node.Count; k++)
                {
                    float distance = Strike(order[k], from, way);
                    if (distance >= 0 && distance < best)
                        best = distance;
                }
            }
        }
        return best == float.MaxValue ? -1 : best;
    }

    /// <summary>The triangles whose neighbourhood meets a box; good until the next call.</summary>
    internal List<int> Near(Bounds box)
    {
        near.Clear();
        for (int i = 0; i < nodes.Count;)
        {
            var node = nodes[i];
            if (!node.Bounds.Meets(box))
                i = node.End;
            else if (node.End == ++i)
                near.AddRange(order.AsSpan(node.First, node.Count));
        }
        return near;
    }

    float Strike(int triangle, Vector3 from, Vector3 way)
    {
        Vector3 corner = Corner(triangle, 0), a = Corner(triangle, 1) - corner, b = Corner(triangle, 2) - corner;
        var across = Vector3.Cross(way, b);
        float area = Vector3.Dot(a, across);
        if (area == 0)
            return -1;
        var start = from - corner;
        float alongA = Vector3.Dot(start, across) / area;
        var up = Vector3.Cross(start, a);
        float alongB = Vector3.Dot(way, up) / area;
        // a little more than the triangle, so that nothing falls through the seam between two
        return alongA < -1e-5f || alongB < -1e-5f || alongA + alongB > 1 + 1e-5f ? -1 : Vector3.Dot(b, up) / area;
    }

    void Build(int first, int count, float[] middles)
    {
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (int triangle in order.AsSpan(first, count))
        {
            for (int i = 0; i < 3; i++)
                (min, max) = (Vector3.Min(min, Corner(triangle, i)), Vector3.Max(max, Corner(triangle, i)));
        }
        int index = nodes.Count;
        nodes.Add(default);
        if (count > LeafSize)
        {
            var size = max - min;
            int axis = size.X >= size.Y && size.X >= size.Z ? 0 : size.Y >= size.Z ? 1 : 2;
            for (int i = first; i < first + count; i++)
                middles[i] = Corner(order[i], 0)[axis] + Corner(order[i], 1)[axis] + Corner(order[i], 2)[axis];
            Array.Sort(middles, order, first, count);
            Build(first, count / 2, middles);
            Build(first + count / 2, count - count / 2, middles);
        }
        nodes[index] = new Node(new Bounds(min, max), first, count, nodes.Count);
    }
}
