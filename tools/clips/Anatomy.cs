namespace Tools;

/// <summary>A joint at rest, where no joint is turned.</summary>
/// <param name="Parent">−1 for the first one.</param>
sealed record Bone(string Name, int Parent, Vector3 Place);

/// <summary>Where all joints are, as seen from their parents.</summary>
sealed record Posture(JointPlace[] Joints);

/// <summary>A clip as it goes into a model file.</summary>
/// <param name="Pace">How fast it goes over the ground; 0 when it stays where it is.</param>
sealed record Movement(string Name, float Length, Func<float, Posture> At, IEnumerable<ClipEvent> Events, float Pace = 0);

/// <summary>The skeleton of a kind of creature, parents before their children, and all that it can do.</summary>
sealed record Anatomy(IReadOnlyList<Bone> Bones, IReadOnlyList<Movement> Movements)
{
    public static Anatomy Human { get; } = new(
        [.. Enum.GetValues<Joint>().Select(joint => new Bone(joint.ToString(), (int?)Skeleton.Get(joint).Parent ?? -1, Skeleton.PlaceOf(joint)))],
        [.. ClipLibrary.All.Select(clip => new Movement(clip.Name, clip.Length, time => ToPosture(clip, time), clip.Events, clip.Pace))]);

    /// <summary>The place of a joint as seen from its parent.</summary>
    public Vector3 LocalPlace(int bone) => Bones[bone].Place - (Bones[bone].Parent < 0 ? Vector3.Zero : Bones[Bones[bone].Parent].Place);

    static Posture ToPosture(ClipSource clip, float time)
    {
        var pose = clip.PoseAt(time);
        JointPlace[] joints = [.. Enum.GetValues<Joint>().Select(joint => new JointPlace(pose.Place(joint), pose.Rotation(joint)))];
        joints[0] = joints[0] with { Position = Grounding.HipsPlace(pose) };
        joints[(int)Joint.Sword] = clip.IsArmed ? Sheath.InHand(joints) : Sheath.OnBack;
        return new Posture(joints);
    }
}
