using System.Runtime.InteropServices;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;

namespace Tools;

/// <summary>
/// Saves a mesh as a GLB file, with skeleton and clips where it has joints. Materials are content of their own:
/// the file names none.
/// </summary>
static class GlbWriter
{
    /// <param name="size">Grows the whole model: all characters are built to one measure, so that they share their clips.</param>
    public static byte[] Write(string name, MeshBuilder mesh, Anatomy? anatomy = null, float size = 1)
    {
        var model = ModelRoot.CreateModel();
        var scene = model.UseScene("scene");
        var body = scene.CreateNode(name);
        body.Mesh = model.CreateMesh(name);
        foreach (var triangles in new[] { mesh.Indices, mesh.Leaves }.Where(triangles => triangles.Count > 0))
            AddPart(model, body.Mesh.CreatePrimitive(), mesh, triangles, size);
        if (anatomy != null)
            AddSkeleton(model, scene, body, anatomy, size);
        return model.WriteGLB().ToArray();
    }

    static void AddPart(ModelRoot model, MeshPrimitive primitive, MeshBuilder mesh, List<ushort> triangles, float size)
    {
        ushort[] used = [.. triangles.Distinct().Order()];
        var numbers = new ushort[mesh.Vertices.Count];
        for (int i = 0; i < used.Length; i++)
            numbers[used[i]] = (ushort)i;
        Vertex[] vertices = [.. used.Select(i => mesh.Vertices[i])];

        AddColumn(model, primitive, "POSITION", DimensionType.VEC3, vertices.Select(v => v.Position * size));
        AddColumn(model, primitive, "NORMAL", DimensionType.VEC3, vertices.Select(v => v.Normal));
        AddColumn(model, primitive, "TEXCOORD_0", DimensionType.VEC2, vertices.Select(v => v.Uv));
        AddColumn(model, primitive, "COLOR_0", DimensionType.VEC4, vertices.Select(v => Vector4.Clamp(v.Colour, Vector4.Zero, Vector4.One)));
        if (mesh.Skin.Count > 0)
        {
            Influence[] skin = [.. used.Select(i => mesh.Skin[i])];
            AddColumn(model, primitive, "WEIGHTS_0", DimensionType.VEC4, skin.Select(s => s.Weights));
            byte[] joints = [.. skin.SelectMany(s => new[] { (byte)s.Joints.X, (byte)s.Joints.Y, (byte)s.Joints.Z, (byte)s.Joints.W })];
            AddColumn(model, primitive, "JOINTS_0", joints, skin.Length, new AttributeFormat(DimensionType.VEC4, EncodingType.UNSIGNED_BYTE));
        }

        byte[] indexBytes = MemoryMarshal.AsBytes<ushort>(triangles.Select(index => numbers[index]).ToArray()).ToArray();
        var view = model.UseBufferView(indexBytes, 0, null, 0, BufferMode.ELEMENT_ARRAY_BUFFER);
        var indices = model.CreateAccessor("indices");
        indices.SetIndexData(view, 0, triangles.Count, IndexEncodingType.UNSIGNED_SHORT);
        primitive.SetIndexAccessor(indices);
    }

    static void AddColumn<T>(ModelRoot model, MeshPrimitive primitive, string name, DimensionType dimensions, IEnumerable<T> values)
        where T : unmanaged
    {
        var data = values.ToArray();
        AddColumn(model, primitive, name, MemoryMarshal.AsBytes<T>(data).ToArray(), data.Length, new AttributeFormat(dimensions, EncodingType.FLOAT));
    }

    static void AddColumn(ModelRoot model, MeshPrimitive primitive, string name, byte[] bytes, int count, AttributeFormat format)
    {
        var accessor = model.CreateAccessor(name);
        accessor.SetVertexData(model.UseBufferView(bytes, 0, null, 0, BufferMode.ARRAY_BUFFER), 0, count, format);
        primitive.SetVertexAccessor(name, accessor);
    }

    static void AddSkeleton(ModelRoot model, SharpGLTF.Schema2.Scene scene, Node body, Anatomy anatomy, float size)
    {
        var nodes = new Node[anatomy.Bones.Count];
        for (int i = 0; i < nodes.Length; i++)
        {
            var (name, parent, _) = anatomy.Bones[i];
            nodes[i] = parent < 0 ? scene.CreateNode(name) : nodes[parent].CreateNode(name);
            nodes[i].LocalMatrix = Matrix4x4.CreateTranslation(anatomy.LocalPlace(i) * size);
        }
        body.Skin = model.CreateSkin("skeleton");
        // at rest no joint is turned, so the way back from a joint is a plain step
        body.Skin.BindJoints([.. nodes.Select((node, i) => (node, Matrix4x4.CreateTranslation(-anatomy.Bones[i].Place * size)))]);

        foreach (var movement in anatomy.Movements)
            AddClip(model.CreateAnimation(movement.Name), nodes, movement, size);
    }

    static void AddClip(Animation animation, Node[] nodes, Movement movement, float size)
    {
        const int keysPerSecond = 15;
        if (movement.Events.Any() || movement.Pace > 0)
            animation.Extras = new ClipExtras([.. movement.Events], movement.Pace * size).ToJson();
        int last = (int)MathF.Ceiling(movement.Length * keysPerSecond);
        var postures = Enumerable.Range(0, last + 1).Select(i => movement.Length * i / last).ToDictionary(time => time, movement.At);

        for (int i = 0; i < nodes.Length; i++)
        {
            var rest = nodes[i].LocalMatrix.Translation;
            if (postures.Values.Any(posture => Vector3.Distance(posture.Joints[i].Position * size, rest) > 1e-5f))
                animation.CreateTranslationChannel(nodes[i], postures.ToDictionary(p => p.Key, p => p.Value.Joints[i].Position * size), true);
            if (postures.Values.Any(posture => !posture.Joints[i].Rotation.IsIdentity))
                animation.CreateRotationChannel(nodes[i], postures.ToDictionary(p => p.Key, p => p.Value.Joints[i].Rotation), true);
        }
    }
}
