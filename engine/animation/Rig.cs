namespace Engine;

/// <summary>
/// The skeleton of a model and its clips. Everything is in the engine's left-handed axes: whoever reads a right-handed file
/// mirrors positions, rotations and matrices first.
/// </summary>
public sealed class Rig
{
    public const int MostJoints = 256;

    readonly JointPlace[] rest;
    readonly Matrix4x4[] inverseBinds;
    readonly int[] parents;

    /// <param name="parents">The index of each joint's parent, which comes before it, or −1.</param>
    /// <param name="rest">Where the joints are while no clip plays.</param>
    /// <param name="inverseBinds">From points of the resting mesh to points as the joint sees them.</param>
    public Rig(string[] joints, int[] parents, JointPlace[] rest, Matrix4x4[] inverseBinds, IEnumerable<Clip>? clips = null)
    {
        if (joints.Length > MostJoints)
            throw new ArgumentException($"A skeleton has at most {MostJoints} joints, not {joints.Length}.");
        if (parents.Length != joints.Length || rest.Length != joints.Length || inverseBinds.Length != joints.Length)
            throw new ArgumentException($"A skeleton of {joints.Length} joints needs as many parents, places and matrices.");
        for (int i = 0; i < parents.Length; i++)
        {
            if (parents[i] >= i)
                throw new ArgumentException($"The joint \"{joints[i]}\" comes before its parent.");
        }
        (Joints, this.parents, this.rest, this.inverseBinds) = (joints, parents, rest, inverseBinds);
        Clips = (clips ?? []).ToDictionary(clip => clip.Name);
        if (Clips.Values.FirstOrDefault(clip => clip.JointCount != joints.Length) is { } odd)
            throw new ArgumentException($"The clip \"{odd.Name}\" moves {odd.JointCount} joints, the skeleton has {joints.Length}.");
    }

    public IReadOnlyList<string> Joints { get; }
    public int JointCount => parents.Length;
    public IReadOnlyDictionary<string, Clip> Clips { get; }

    public void Rest(Span<JointPlace> pose) => rest.CopyTo(pose);

    /// <summary>Turns a pose into the matrices that move the resting mesh into it, in the model's own space.</summary>
    public void ToMatrices(Span<JointPlace> pose, Span<Matrix4x4> joints)
    {
        for (int i = 0; i < parents.Length; i++)
        {
            // the pose becomes one as seen from the model: parents come first and are done already
            if (parents[i] >= 0)
            {
                ref readonly var parent = ref pose[parents[i]];
                pose[i] = new JointPlace(parent.Position + Vector3.Transform(pose[i].Position, parent.Rotation),
                    parent.Rotation * pose[i].Rotation);
            }
            var place = Matrix4x4.CreateFromQuaternion(pose[i].Rotation);
            place.Translation = pose[i].Position;
            joints[i] = inverseBinds[i] * place;
        }
    }
}

/// <summary>Where a joint is, as seen from its parent.</summary>
public readonly record struct JointPlace(Vector3 Position, Quaternion Rotation)
{
    /// <summary>The straight blend of rotations: close enough for near poses and much cheaper than the spherical one.</summary>
    public static JointPlace Blend(in JointPlace from, in JointPlace to, float part) =>
        new(Vector3.Lerp(from.Position, to.Position, part), Quaternion.Lerp(from.Rotation, to.Rotation, part));
}
