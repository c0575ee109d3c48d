using System.Runtime.InteropServices;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Engine;

/// <summary>
/// Reads GLB files: mesh, skeleton and clips. Materials are content of their own. The files' axes are right-handed, so x is
/// mirrored here and nowhere else; the order of the triangles stays. Works on any thread.
/// </summary>
public static class ModelReader
{
    const string Simpler = "simpler";

    /// <summary>Throws <see cref="InvalidDataException"/> with a reason when the file is damaged.</summary>
    public static Mesh Read(string name, byte[] file)
    {
        try
        {
            // our own checks below are all that drawing needs; the library's take half of the time
            var model = ModelRoot.ParseGLB(file, new ReadSettings { Validation = ValidationMode.Skip });
            var skeleton = model.LogicalSkins.Count > 0 ? new SkeletonReader(model.LogicalSkins[0]) : null;
            return ReadMesh(name, model, skeleton);
        }
        catch (Exception error) when (error is ModelException or ArgumentException or KeyNotFoundException or IndexOutOfRangeException
            or InvalidOperationException or EndOfStreamException or System.Text.Json.JsonException or FormatException)
        {
            throw new InvalidDataException($"The model \"{name}\" cannot be read: {error.Message}", error);
        }
    }

    internal static Vector3 Mirror(Vector3 place) => place with { X = -place.X };

    static Mesh ReadMesh(string name, ModelRoot model, SkeletonReader? skeleton)
    {
        var vertices = new List<Vertex>();
        var indices = new List<int>();
        var parts = new List<MeshPart>();
        foreach (var node in model.LogicalNodes)
        {
            foreach (var primitive in node.Mesh?.Primitives ?? [])
            {
                int firstVertex = vertices.Count, firstIndex = indices.Count;
                ReadVertices(primitive, skeleton == null ? node.WorldMatrix : Matrix4x4.Identity, skeleton, vertices);
                foreach (var (a, b, c) in primitive.GetTriangleIndices())
                    indices.AddRange([firstVertex + a, firstVertex + b, firstVertex + c]);
                parts.Add(new MeshPart(firstIndex, indices.Count - firstIndex));
            }
        }
        if (indices.Count == 0)
            throw new InvalidDataException($"The model \"{name}\" has no triangles.");
        return new Mesh(name, [.. vertices], [.. indices], [.. parts], skeleton?.ReadRig(model))
        {
            Simpler = parts.Count == 1 ? ReadSimpler(model, vertices.Count) : [],
        };
    }

    /// <summary>The corners of <see cref="Mesh.Simpler"/> as the extras of the model's only part.</summary>
    public static JsonNode WriteSimpler(IEnumerable<int[]> levels) => new JsonObject
    {
        [Simpler] = new JsonArray([.. levels.Select(corners => (JsonNode)Convert.ToBase64String(
            MemoryMarshal.AsBytes<ushort>(Array.ConvertAll(corners, corner => (ushort)corner))))]),
    };

    static int[][] ReadSimpler(ModelRoot model, int vertexCount)
    {
        var levels = (model.LogicalMeshes[0].Primitives[0].Extras as JsonObject)?[Simpler] as JsonArray ?? [];
        return [.. levels.Select(level =>
        {
            int[] corners = Array.ConvertAll(MemoryMarshal.Cast<byte, ushort>(Convert.FromBase64String((string)level!)).ToArray(), corner => (int)corner);
            return corners.All(corner => corner < vertexCount) ? corners : throw new InvalidDataException("its simpler triangles have corners that it lacks");
        })];
    }

    static void ReadVertices(MeshPrimitive primitive, Matrix4x4 place, SkeletonReader? skeleton, List<Vertex> vertices)
    {
        var positions = primitive.GetVertexAccessor("POSITION").AsVector3Array();
        var normals = primitive.GetVertexAccessor("NORMAL")?.AsVector3Array();
        var uvs = primitive.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array();
        var colours = primitive.GetVertexAccessor("COLOR_0")?.AsColorArray();
        var joints = primitive.GetVertexAccessor("JOINTS_0")?.AsVector4Array();
        var weights = primitive.GetVertexAccessor("WEIGHTS_0")?.AsVector4Array();
        for (int i = 0; i < positions.Count; i++)
        {
            var normal = normals == null ? Vector3.UnitY : Vector3.TransformNormal(normals[i], place).Unit();
            // pictures have their first row at the bottom here, at the top in the file
            var uv = uvs == null ? Vector2.Zero : uvs[i] with { Y = 1 - uvs[i].Y };
            vertices.Add(new Vertex(Mirror(Vector3.Transform(positions[i], place)), Mirror(normal), uv,
                colours == null ? Colour32.White : Colour32.From(colours[i]),
                skeleton == null || joints == null ? 0 : skeleton.PackJoints(joints[i]),
                skeleton == null || weights == null ? 0 : PackWeights(weights[i])));
        }
    }

    /// <summary>Four bytes whose sum is exactly 255, or the mesh would be drawn towards the middle of the world, or away from it.</summary>
    static uint PackWeights(Vector4 weights)
    {
        float sum = weights.X + weights.Y + weights.Z + weights.W;
        if (sum <= 0)
            return 255;
        weights *= 255 / sum;
        uint y = (uint)(weights.Y + 0.5f);
        uint z = Math.Min((uint)(weights.Z + 0.5f), 255 - y), w = Math.Min((uint)(weights.W + 0.5f), 255 - y - z);
        return 255 - y - z - w | y << 8 | z << 16 | w << 24;
    }
}

/// <summary>Reads the joints and clips of a model file, sorted so that parents come before their children.</summary>
sealed class SkeletonReader
{
    readonly Node[] joints;
    readonly int[] newNumbers;
    readonly Matrix4x4[] inverseBinds;

    public SkeletonReader(Skin skin)
    {
        var listed = Enumerable.Range(0, skin.JointsCount).Select(skin.GetJoint).ToArray();
        int[] order = [.. Enumerable.Range(0, listed.Length).OrderBy(i => Depth(listed[i].Joint))];
        joints = [.. order.Select(i => listed[i].Joint)];
        inverseBinds = [.. order.Select(i => Mirror(listed[i].InverseBindMatrix))];
        newNumbers = new int[listed.Length];
        for (int i = 0; i < order.Length; i++)
            newNumbers[order[i]] = i;
    }

    public uint PackJoints(Vector4 numbers) =>
        Pack(numbers.X) | Pack(numbers.Y) << 8 | Pack(numbers.Z) << 16 | Pack(numbers.W) << 24;

    public Rig ReadRig(ModelRoot model) => new(
        [.. joints.Select(joint => joint.Name ?? "")],
        [.. joints.Select(joint => Array.IndexOf(joints, joint.VisualParent))],
        [.. joints.Select(RestOf)],
        inverseBinds,
        model.LogicalAnimations.Select(ReadClip));

    uint Pack(float number) => (uint)newNumbers[(int)number];

    /// <summary>Clips are sampled here once, so that playing needs no search for keys.</summary>
    Clip ReadClip(Animation animation)
    {
        float length = animation.Duration; // the library looks through all keys for it
        int count = Math.Max(2, (int)MathF.Round(length * Clip.Rate) + 1);
        var places = new JointPlace[count * joints.Length];
        for (int joint = 0; joint < joints.Length; joint++)
        {
            var (node, above) = (joints[joint], Above(joints[joint]));
            var positions = animation.FindTranslationChannel(node)?.GetTranslationSampler()?.CreateCurveSampler(true);
            var rotations = animation.FindRotationChannel(node)?.GetRotationSampler()?.CreateCurveSampler(true);
            var rest = node.LocalTransform.GetDecomposed();
            for (int frame = 0; frame < count; frame++)
            {
                float time = length * frame / (count - 1);
                places[frame * joints.Length + joint] = Place(
                    positions?.GetPoint(time) ?? rest.Translation, rotations?.GetPoint(time) ?? rest.Rotation, above);
            }
        }
        return new Clip(animation.Name ?? "", length, joints.Length, places, ClipExtras.From(animation.Extras));
    }

    JointPlace RestOf(Node joint)
    {
        var rest = joint.LocalTransform.GetDecomposed();
        return Place(rest.Translation, rest.Rotation, Above(joint));
    }

    /// <summary>A first joint also takes on where the nodes above it stand.</summary>
    Matrix4x4? Above(Node joint) => joint.VisualParent is { } parent && !joints.Contains(parent) ? parent.WorldMatrix : null;

    static JointPlace Place(Vector3 position, Quaternion rotation, Matrix4x4? above)
    {
        if (above is { } place)
        {
            Matrix4x4.Decompose(place, out _, out var turn, out _);
            (position, rotation) = (Vector3.Transform(position, place), turn * rotation);
        }
        return new JointPlace(ModelReader.Mirror(position), new Quaternion(rotation.X, -rotation.Y, -rotation.Z, rotation.W));
    }

    static Matrix4x4 Mirror(Matrix4x4 matrix)
    {
        var mirror = Matrix4x4.CreateScale(-1, 1, 1);
        return mirror * matrix * mirror;
    }

    static int Depth(Node node) => node.VisualParent == null ? 0 : 1 + Depth(node.VisualParent);
}
