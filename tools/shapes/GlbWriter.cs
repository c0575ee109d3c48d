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
    public static byte[] Write(string name, MeshBuilder mesh, IReadOnlyList<ClipSource>? clips = null, float size = 1)
    {
        var model = ModelRoot.CreateModel();
        var scene = model.UseScene("scene");
        var body = scene.CreateNode(name);
        body.Mesh = model.CreateMesh(name);
        AddVertices(model, body.Mesh.CreatePrimitive(), mesh, size);
        if (clips != null)
            AddSkeleton(model, scene, body, clips, size);
        return model.WriteGLB().ToArray();
    }

    static void AddVertices(ModelRoot model, MeshPrimitive primitive, MeshBuilder mesh, float size)
    {
        void Add<T>(string name, IEnumerable<T> values, DimensionType dimensions) where T : unmanaged
        {
            var data = values.ToArray();
            var bytes = MemoryMarshal.AsBytes(data.AsSpan()).ToArray();
            var view = model.UseBufferView(bytes, 0, null, 0, BufferMode.ARRAY_BUFFER);
            var accessor = model.CreateAccessor(name);
            accessor.SetVertexData(view, 0, data.Length, new AttributeFormat(dimensions, EncodingType.FLOAT));
            primitive.SetVertexAccessor(name, accessor);
        }

        Add("POSITION", mesh.Vertices.Select(v => v.Position * size), DimensionType.VEC3);
        Add("NORMAL", mesh.Vertices.Select(v => v.Normal), DimensionType.VEC3);
        Add("TEXCOORD_0", mesh.Vertices.Select(v => v.Uv), DimensionType.VEC2);
        Add("COLOR_0", mesh.Vertices.Select(v => Vector4.Clamp(v.Colour, Vector4.Zero, Vector4.One)), DimensionType.VEC4);
        if (mesh.Skin.Count > 0)
        {
            Add("WEIGHTS_0", mesh.Skin.Select(s => s.Weights), DimensionType.VEC4);
            AddJoints(model, primitive, mesh);
        }

        var indexBytes = MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(mesh.Indices)).ToArray();
        var indexView = model.UseBufferView(indexBytes, 0, null, 0, BufferMode.ELEMENT_ARRAY_BUFFER);
        var indices = model.CreateAccessor("indices");
        indices.SetIndexData(indexView, 0, mesh.Indices.Count, IndexEncodingType.UNSIGNED_SHORT);
        primitive.SetIndexAccessor(indices);
    }

    static void AddJoints(ModelRoot model, MeshPrimitive primitive, MeshBuilder mesh)
    {
        var bytes = new byte[mesh.Skin.Count * 4];
        for (int i = 0; i < bytes.Length; i++)
            bytes[i] = (byte)mesh.Skin[i / 4].Joints[i % 4];
        var view = model.UseBufferView(bytes, 0, null, 0, BufferMode.ARRAY_BUFFER);
        var accessor = model.CreateAccessor("JOINTS_0");
        accessor.SetVertexData(view, 0, mesh.Skin.Count, new AttributeFormat(DimensionType.VEC4, EncodingType.UNSIGNED_BYTE));
        primitive.SetVertexAccessor("JOINTS_0", accessor);
    }

    static void AddSkeleton(ModelRoot model, SharpGLTF.Schema2.Scene scene, Node body, IReadOnlyList<ClipSource> clips, float size)
    {
        var nodes = new Node[Skeleton.Count];
        for (int i = 0; i < nodes.Length; i++)
        {
            var parent = Skeleton.Get((Joint)i).Parent;
            string name = ((Joint)i).ToString();
            nodes[i] = parent == null ? scene.CreateNode(name) : nodes[(int)parent].CreateNode(name);
            nodes[i].LocalMatrix = Matrix4x4.CreateTranslation(Skeleton.LocalPlace((Joint)i) * size);
        }
        body.Skin = model.CreateSkin("skeleton");
        // at rest no joint is turned, so the way back from a joint is a plain step
        body.Skin.BindJoints([.. nodes.Select((node, i) => (node, Matrix4x4.CreateTranslation(-Skeleton.PlaceOf((Joint)i) * size)))]);

        foreach (var clip in clips)
            AddClip(model.CreateAnimation(clip.Name), nodes, clip, size);
    }

    static void AddClip(Animation animation, Node[] nodes, ClipSource clip, float size)
    {
        const int keysPerSecond = 15;
        int last = (int)MathF.Ceiling(clip.Length * keysPerSecond);
        var keys = Enumerable.Range(0, last + 1).Select(i => clip.Length * i / last).ToArray();
        var poses = keys.ToDictionary(time => time, clip.PoseAt);

        animation.CreateTranslationChannel(nodes[0], poses.ToDictionary(p => p.Key, p => Grounding.HipsPlace(p.Value) * size), true);
        for (int i = 0; i < nodes.Length; i++)
        {
            var joint = (Joint)i;
            if (poses.Values.Any(pose => !pose.Rotation(joint).IsIdentity))
                animation.CreateRotationChannel(nodes[i], poses.ToDictionary(p => p.Key, p => p.Value.Rotation(joint)), true);
        }
    }
}
