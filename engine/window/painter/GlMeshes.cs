using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine.Windowed;

/// <summary>The meshes on the graphics card, and the instances that are drawn of them.</summary>
sealed unsafe class GlMeshes
{
    public sealed record Entry(WeakReference<Mesh> Owner, uint VertexArray, uint Vertices, uint Indices, bool IsSmall, int Influences, MeshPart[] Simpler);

    /// <summary>
    /// Without a graphics card this thread works on the corners and all others paint, but only when they are told to begin: after
    /// so many triangles. More often would cost them more than it gains.
    /// </summary>
    const int HandedOver = 12000;

    readonly GL gl;
    readonly UploadBudget budget;
    readonly bool isSoftware;
    readonly uint instances;
    readonly List<Entry?> list = [null]; // 0 means none
    readonly Stack<int> free = [];
    int lookedAt, collected;

    public GlMeshes(GL gl, UploadBudget budget, bool isSoftware)
    {
        (this.gl, this.budget, this.isSoftware) = (gl, budget, isSoftware);
        instances = gl.GenBuffer();
    }

    /// <summary>Nothing when this frame has no time left to bring the mesh to the card.</summary>
    public Entry? Get(Mesh mesh)
    {
        if (mesh.Handle != 0)
            return list[mesh.Handle];
        if (budget.IsSpent)
            return null;
        budget.Begin();
        RemoveForgotten();
        var entry = Upload(mesh);
        if (free.TryPop(out int number))
        {
            list[number] = entry;
        }
        else
        {
            number = list.Count;
            list.Add(entry);
        }
        mesh.Handle = number;
        budget.End();
        return entry;
    }

    /// <summary>Meshes may outlive the window; the next one must not take them for its own.</summary>
    public void Dispose()
    {
        foreach (var entry in list)
        {
            if (entry != null && entry.Owner.TryGetTarget(out var mesh))
                mesh.Handle = 0;
        }
    }

    public void Remove(Mesh mesh)
    {
        Remove(mesh.Handle);
        mesh.Handle = 0;
    }

    void Remove(int number)
    {
        if (list[number] is not { } entry)
            return;
        gl.DeleteVertexArray(entry.VertexArray);
        gl.DeleteBuffer(entry.Vertices);
        gl.DeleteBuffer(entry.Indices);
        list[number] = null;
        free.Push(number);
    }

    /// <summary>Meshes that nobody refers to any more, as after a change of scenes. Each new one looks at a few old ones.</summary>
    void RemoveForgotten()
    {
        for (int i = 0; i < 4; i++)
        {
            lookedAt = (lookedAt + 1) % list.Count;
            if (list[lookedAt]?.Owner.TryGetTarget(out _) == false)
                Remove(lookedAt);
        }
    }

    public void SetInstances(ReadOnlySpan<Instance> data)
    {
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, instances);
        gl.BufferData(BufferTargetARB.ArrayBuffer, data, BufferUsageARB.StreamDraw);
    }

    public void Draw(Entry mesh, MeshPart part, int firstInstance, int count)
    {
        gl.BindVertexArray(mesh.VertexArray);
        PointTo(firstInstance);
        nint start = part.FirstIndex * (mesh.IsSmall ? sizeof(ushort) : sizeof(uint));
        gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)part.IndexCount,
            mesh.IsSmall ? DrawElementsType.UnsignedShort : DrawElementsType.UnsignedInt, (void*)start, (uint)count);
        collected += part.IndexCount / 3 * count;
        if (!isSoftware || collected < HandedOver)
            return;
        gl.Flush();
        collected = 0;
    }

    Entry Upload(Mesh mesh)
    {
        uint array = gl.GenVertexArray(), vertices = gl.GenBuffer(), indices = gl.GenBuffer();
        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertices);
        gl.BufferData(BufferTargetARB.ArrayBuffer, mesh.Vertices, BufferUsageARB.StaticDraw);
        uint size = (uint)sizeof(Vertex);
        Attribute(0, 3, VertexAttribPointerType.Float, size, 0);
        Attribute(1, 3, VertexAttribPointerType.Float, size, 12);
        Attribute(2, 2, VertexAttribPointerType.Float, size, 24);
        Attribute(3, 4, VertexAttribPointerType.UnsignedByte, size, 32, normalised: true);
        Attribute(4, 4, VertexAttribPointerType.UnsignedByte, size, 36);
        Attribute(5, 4, VertexAttribPointerType.UnsignedByte, size, 40, normalised: true);

        bool isSmall = mesh.Vertices.Length <= ushort.MaxValue + 1;
        int[] all = [.. mesh.Indices, .. mesh.Simpler.SelectMany(indices => indices)];
        var simpler = new MeshPart[mesh.Simpler.Length];
        for (int i = 0, first = mesh.Indices.Length; i < simpler.Length; first += mesh.Simpler[i++].Length)
            simpler[i] = new MeshPart(first, mesh.Simpler[i].Length);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices);
        if (isSmall)
        {
            var small = new ushort[all.Length];
            for (int i = 0; i < small.Length; i++)
                small[i] = (ushort)all[i];
            gl.BufferData<ushort>(BufferTargetARB.ElementArrayBuffer, small, BufferUsageARB.StaticDraw);
        }
        else
        {
            gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, all, BufferUsageARB.StaticDraw);
        }
        return new Entry(new WeakReference<Mesh>(mesh), array, vertices, indices, isSmall, CountInfluences(mesh), simpler);
    }

    /// <summary>How many joints move a corner at most: each one costs time.</summary>
    static int CountInfluences(Mesh mesh)
    {
        uint used = 0;
        foreach (ref readonly var vertex in mesh.Vertices)
            used |= vertex.Weights;
        return used > 0xFFFFFF ? 4 : used > 0xFFFF ? 3 : used > 0xFF ? 2 : 1;
    }

    void PointTo(int first)
    {
        uint size = (uint)sizeof(Instance);
        nint start = first * sizeof(Instance);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, instances);
        for (uint row = 0; row < 4; row++)
            InstanceAttribute(6 + row, 4, VertexAttribPointerType.Float, size, start + 16 * (nint)row);
        for (uint colour = 0; colour < 3; colour++)
            InstanceAttribute(10 + colour, 4, VertexAttribPointerType.UnsignedByte, size, start + 64 + 4 * (nint)colour, normalised: true);
        InstanceAttribute(13, 1, VertexAttribPointerType.Float, size, start + 76);
    }

    void InstanceAttribute(uint number, int count, VertexAttribPointerType type, uint size, nint start, bool normalised = false)
    {
        Attribute(number, count, type, size, start, normalised);
        gl.VertexAttribDivisor(number, 1);
    }

    void Attribute(uint number, int count, VertexAttribPointerType type, uint size, nint start, bool normalised = false)
    {
        gl.EnableVertexAttribArray(number);
        gl.VertexAttribPointer(number, count, type, normalised, size, (void*)start);
    }
}
