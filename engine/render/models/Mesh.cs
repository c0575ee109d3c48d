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
