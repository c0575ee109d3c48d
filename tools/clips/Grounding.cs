namespace Tools;

/// <summary>
/// The lowest part of the body touches the ground, so the authors of clips need not work out how high the hips are.
/// </summary>
static class Grounding
{
    /// <summary>The joints that can touch, and how far the body reaches below them.</summary>
    static readonly (Joint Joint, float Reach)[] Contacts =
    [
        (Joint.Hips, 0.15f), (Joint.Chest, 0.12f), (Joint.Head, 0.06f),
        (Joint.ShinLeft, 0.06f), (Joint.ShinRight, 0.06f), (Joint.FootLeft, 0.07f), (Joint.FootRight, 0.07f),
    ];

    /// <summary>The place of the hips that puts the pose on the ground, or as high above it as the pose wants to jump.</summary>
    public static Vector3 HipsPlace(Pose pose)
    {
        var worlds = new Matrix4x4[Skeleton.Count];
        for (int i = 0; i < worlds.Length; i++)
        {
            var joint = (Joint)i;
            var parent = Skeleton.Get(joint).Parent;
            var local = Matrix4x4.CreateFromQuaternion(pose.Rotation(joint));
            local.Translation = Skeleton.LocalPlace(joint);
            worlds[i] = parent == null ? local : local * worlds[(int)parent];
        }
        float lowest = Contacts.Min(contact => worlds[(int)contact.Joint].M42 - contact.Reach);
        return Skeleton.PlaceOf(Joint.Hips) + pose.Hips - new Vector3(0, lowest, 0);
    }
}
