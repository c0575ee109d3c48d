using SharpGLTF.Schema2;

namespace Engine;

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
