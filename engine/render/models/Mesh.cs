using System.Runtime.InteropServices;
using Engine.Lua;

namespace Engine;

/// <summary>Triangles in the engine's left-handed axes, clockwise seen from outside, with the skeleton and clips that came with them.</summary>
[LuaBound]
public sealed class Mesh : EngineObject
{
    readonly Vertex[] vertices;
    readonly int[] indices;

    public Mesh(string name, Vertex[] vertices, int[] indices, MeshPart[]? parts = null, Rig? rig = null)
    {
        (Name, this.vertices, this.indices, Rig) = (name, vertices, indices, rig);
        Parts = parts ?? [new MeshPart(0, indices.Length)];
        Bounds = Measure(vertices);
        foreach (int index in indices)
        {
            if ((uint)index >= vertices.Length)
                throw new ArgumentException($"The mesh \"{name}\" has {vertices.Length} vertices and asks for number {index}.");
        }
    }

    [LuaHidden]
    public ReadOnlySpan<Vertex> Vertices => vertices;

    [LuaHidden]
    public ReadOnlySpan<int> Indices => indices;

    [LuaHidden]
    public IReadOnlyList<MeshPart> Parts { get; }

    [LuaHidden]
    public Bounds Bounds { get; }

    /// <summary>Joints and clips; none for things that don't move by themselves.</summary>
    [LuaHidden]
    public Rig? Rig { get; }

    /// <summary>
    /// The triangles of a figure that is small on the screen, then of smaller ones; the last serve for its shadow too. None where
    /// they would save nothing.
    /// </summary>
    internal int[][] Simpler { get; init; } = [];

    /// <summary>What the painter made of it: 0 until it has been drawn.</summary>
    internal int Handle { get; set; }

    protected override void Destroy()
    {
        base.Destroy();
        Draw.Painter?.Release(this);
    }

    static Bounds Measure(Vertex[] vertices)
    {
        if (vertices.Length == 0)
            return default;
        var (min, max) = (vertices[0].Position, vertices[0].Position);
        foreach (ref readonly var vertex in vertices.AsSpan())
            (min, max) = (Vector3.Min(min, vertex.Position), Vector3.Max(max, vertex.Position));
        return new Bounds(min, max);
    }
}

/// <summary>Triangles that share a material.</summary>
public readonly record struct MeshPart(int FirstIndex, int IndexCount);

/// <summary>
/// A corner of a mesh, as the graphics card reads it. The alpha of the colour is how much light counts: 0 shines by itself.
/// Joints and weights are bytes, four of each, and unused without a skeleton.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Vertex(Vector3 Position, Vector3 Normal, Vector2 Uv, Colour32 Colour, uint Joints = 0, uint Weights = 0);

/// <summary>Points on the surface of a model as it stands in the world, for effects that take it apart.</summary>
public static class SurfacePoints
{
    /// <summary>A place on a surface and its colour there.</summary>
    public readonly record struct Point(Vector3 Position, Vector3 Normal, Colour32 Colour);

    /// <summary>Spreads points evenly over the surface. Large triangles get more of them.</summary>
    public static Point[] Sample(ModelView view, int count)
    {
        if (view.Mesh is not { } mesh || mesh.Indices.Length < 3 || count < 1)
            return [];
        var places = view.CornersInWorld();
        float[] areas = new float[mesh.Indices.Length / 3];
        float area = 0;
        for (int i = 0; i < areas.Length; i++)
        {
            var (a, b, c) = Corners(mesh, i);
            areas[i] = area += Vector3.Cross(places[b] - places[a], places[c] - places[a]).Length();
        }
        var texture = view.Originals.Count > 0 ? view.Originals[0].MainTexture as Texture2D : null;
        ref readonly var look = ref view.Looks[0].Instance;
        var points = new Point[count];
        for (int i = 0; i < count; i++)
        {
            int found = Array.BinarySearch(areas, Chance.Range(0f, area));
            points[i] = Inside(mesh, places, Math.Min(found < 0 ? ~found : found, areas.Length - 1), texture, look);
        }
        return points;
    }

    static Point Inside(Mesh mesh, Vector3[] places, int triangle, Texture2D? texture, in Instance look)
    {
        var (a, b, c) = Corners(mesh, triangle);
        float u = Chance.Range(0f, 1), v = Chance.Range(0f, 1);
        if (u + v > 1)
            (u, v) = (1 - u, 1 - v);
        var place = places[a] + (places[b] - places[a]) * u + (places[c] - places[a]) * v;
        var (first, second, third) = (mesh.Vertices[a], mesh.Vertices[b], mesh.Vertices[c]);
        var uv = first.Uv + (second.Uv - first.Uv) * u + (third.Uv - first.Uv) * v;
        var colour = first.Colour.ToVector() * look.Colour.ToVector();
        if (texture != null)
        {
            var texel = texture.GetPixel((int)((uv.X - MathF.Floor(uv.X)) * texture.Width), (int)((uv.Y - MathF.Floor(uv.Y)) * texture.Height)).ToVector();
            colour *= texel * Vector4.Lerp(Vector4.One, look.Cloth.ToVector(), texel.W); // alpha marks the cloth that takes the tint
        }
        // clockwise corners: the cross product points inwards
        return new Point(place, -Vector3.Cross(places[b] - places[a], places[c] - places[a]).Unit(), Colour32.From(colour with { W = 1 }));
    }

    static (int, int, int) Corners(Mesh mesh, int triangle) =>
        (mesh.Indices[triangle * 3], mesh.Indices[triangle * 3 + 1], mesh.Indices[triangle * 3 + 2]);
}
