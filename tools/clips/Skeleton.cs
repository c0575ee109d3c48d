namespace Tools;

enum Joint
{
    Hips, Spine, Chest, Head, Hair,
    ArmLeft, ForearmLeft, HandLeft, ArmRight, ForearmRight, HandRight,
    ThighLeft, ShinLeft, FootLeft, ThighRight, ShinRight, FootRight,
    SkirtFront, SkirtBack, Sword,
}

/// <summary>
/// The one skeleton of all characters, so that every clip fits every one of them. It looks along +Z; left is +X.
/// </summary>
static class Skeleton
{
    static readonly (Joint? Parent, Vector3 Place)[] Joints =
    [
        (null, new(0, 0.60f, 0)),
        (Joint.Hips, new(0, 0.72f, 0)),
        (Joint.Spine, new(0, 0.86f, 0)),
        (Joint.Chest, new(0, 1.06f, 0)),
        (Joint.Head, new(0, 1.42f, -0.16f)),
        (Joint.Chest, new(0.15f, 0.99f, 0)),
        (Joint.ArmLeft, new(0.20f, 0.80f, 0)),
        (Joint.ForearmLeft, new(0.23f, 0.60f, 0)),
        (Joint.Chest, new(-0.15f, 0.99f, 0)),
        (Joint.ArmRight, new(-0.20f, 0.80f, 0)),
        (Joint.ForearmRight, new(-0.23f, 0.60f, 0)),
        (Joint.Hips, new(0.08f, 0.57f, 0)),
        (Joint.ThighLeft, new(0.085f, 0.32f, 0)),
        (Joint.ShinLeft, new(0.085f, 0.07f, 0)),
        (Joint.Hips, new(-0.08f, 0.57f, 0)),
        (Joint.ThighRight, new(-0.085f, 0.32f, 0)),
        (Joint.ShinRight, new(-0.085f, 0.07f, 0)),
        (Joint.Hips, new(0, 0.60f, 0.09f)),
        (Joint.Hips, new(0, 0.60f, -0.09f)),
        (Joint.Chest, new(-0.23f, 0.60f, 0)),
    ];

    public static int Count => Joints.Length;

    public static (Joint? Parent, Vector3 Place) Get(Joint joint) => Joints[(int)joint];

    public static Vector3 PlaceOf(Joint joint) => Joints[(int)joint].Place;

    /// <summary>The place of a joint as seen from its parent.</summary>
    public static Vector3 LocalPlace(Joint joint)
    {
        var (parent, place) = Get(joint);
        return parent == null ? place : place - PlaceOf(parent.Value);
    }
}
