namespace Tools;

/// <summary>A joint at rest, where no joint is turned.</summary>
/// <param name="Parent">−1 for the first one.</param>
sealed record Bone(string Name, int Parent, Vector3 Place);

/// <summary>Where all joints are turned to, and where the first one is.</summary>
sealed record Posture(Vector3 Root, Quaternion[] Turns);

/// <summary>A clip as it goes into a model file.</summary>
sealed record Movement(string Name, float Length, Func<float, Posture> At, IEnumerable<ClipEvent> Events);

/// <summary>The skeleton of a kind of creature, parents before their children, and all that it can do.</summary>
sealed record Anatomy(IReadOnlyList<Bone> Bones, IReadOnlyList<Movement> Movements)
{
    public static Anatomy Human { get; } = new(
        [.. Enum.GetValues<Joint>().Select(joint => new Bone(joint.ToString(), (int?)Skeleton.Get(joint).Parent ?? -1, Skeleton.PlaceOf(joint)))],
        [.. ClipLibrary.All.Select(clip => new Movement(clip.Name, clip.Length, time => ToPosture(clip.PoseAt(time)), clip.Events))]);

    /// <summary>The place of a joint as seen from its parent.</summary>
    public Vector3 LocalPlace(int bone) => Bones[bone].Place - (Bones[bone].Parent < 0 ? Vector3.Zero : Bones[Bones[bone].Parent].Place);

    static Posture ToPosture(Pose pose) => new(Grounding.HipsPlace(pose), [.. Enum.GetValues<Joint>().Select(pose.Rotation)]);
}
