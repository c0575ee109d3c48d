namespace Tools;

/// <summary>The key poses of daily life: greeting, resting, drinking.</summary>
static partial class Poses
{
    public static readonly Pose LookLeft = new()
    {
        [Joint.Spine] = new(0, 10, 0), [Joint.Head] = new(-4, 34, 0),
        [Joint.ArmLeft] = new(0, 0, 12), [Joint.ArmRight] = new(-60, 0, -24),
        [Joint.ForearmLeft] = new(-18, 0, 0), [Joint.ForearmRight] = new(-96, 30, 0),
    };

    public static readonly Pose LookRight = new()
    {
        [Joint.Spine] = new(0, -10, 0), [Joint.Head] = new(2, -34, 0),
        [Joint.ArmLeft] = new(10, 0, 16), [Joint.ArmRight] = new(10, 0, -16),
        [Joint.ForearmLeft] = new(-30, 0, 0), [Joint.ForearmRight] = new(-30, 0, 0),
    };

    public static readonly Pose Stretch = new()
    {
        [Joint.Spine] = new(-12, 0, 0), [Joint.Head] = new(-16, 0, 0),
        [Joint.ArmLeft] = new(-20, 0, 150), [Joint.ArmRight] = new(-20, 0, -150),
        [Joint.ForearmLeft] = new(0, 0, 24), [Joint.ForearmRight] = new(0, 0, -24),
    };

    /// <summary>Both hands before the chest.</summary>
    public static readonly Pose Gather = new()
    {
        [Joint.Spine] = new(6, 0, 0), [Joint.Head] = new(10, 0, 0),
        [Joint.ArmLeft] = new(-44, 0, 8), [Joint.ArmRight] = new(-44, 0, -8),
        [Joint.ForearmLeft] = new(-74, -40, 0), [Joint.ForearmRight] = new(-74, 40, 0),
        [Joint.ThighLeft] = new(-16, 0, 5), [Joint.ThighRight] = new(-16, 0, -5),
        [Joint.ShinLeft] = new(30, 0, 0), [Joint.ShinRight] = new(30, 0, 0),
    };

    public static readonly Pose PalmsOut = new()
    {
        Hips = new(0, 0, 0.12f),
        [Joint.Spine] = new(12, 0, 0), [Joint.Head] = new(-8, 0, 0),
        [Joint.ArmLeft] = new(-88, 0, 6), [Joint.ArmRight] = new(-88, 0, -6),
        [Joint.ForearmLeft] = new(-6, -8, 0), [Joint.ForearmRight] = new(-6, 8, 0),
        [Joint.ThighLeft] = new(-48, 0, 6), [Joint.ShinLeft] = new(48, 0, 0),
        [Joint.ThighRight] = new(30, 0, -8), [Joint.ShinRight] = new(10, 0, 0),
    };

    public static readonly Pose Leap = new()
    {
        Hips = new(0, 0.55f, 0.1f),
        [Joint.Spine] = new(-14, -10, 0), [Joint.Head] = new(10, 8, 0),
        [Joint.ArmRight] = new(-165, 0, -30), [Joint.ArmLeft] = new(-140, 0, 40),
        [Joint.ForearmLeft] = new(-20, 0, 0), [Joint.ForearmRight] = new(-20, 0, 0),
        [Joint.ThighLeft] = new(-60, 0, 6), [Joint.ShinLeft] = new(90, 0, 0),
        [Joint.ThighRight] = new(10, 0, -8), [Joint.ShinRight] = new(60, 0, 0),
    };

    /// <summary>One fist in the other hand.</summary>
    public static readonly Pose Greet = new()
    {
        [Joint.ArmLeft] = new(-62, 0, 12), [Joint.ArmRight] = new(-62, 0, -12),
        [Joint.ForearmLeft] = new(-52, -46, 0), [Joint.ForearmRight] = new(-52, 46, 0),
    };

    public static readonly Pose Bow = new()
    {
        [Joint.Spine] = new(30, 0, 0), [Joint.Chest] = new(10, 0, 0), [Joint.Head] = new(18, 0, 0),
        [Joint.ArmLeft] = new(-74, 0, 12), [Joint.ArmRight] = new(-74, 0, -12),
        [Joint.ForearmLeft] = new(-48, -46, 0), [Joint.ForearmRight] = new(-48, 46, 0),
    };

    public static readonly Pose Slump = new()
    {
        [Joint.Spine] = new(18, 0, 0), [Joint.Chest] = new(10, 0, 0), [Joint.Head] = new(32, 0, 0),
        [Joint.ArmLeft] = new(-8, 0, 8), [Joint.ArmRight] = new(-8, 0, -8),
        [Joint.ThighLeft] = new(-8, 0, 3), [Joint.ThighRight] = new(-8, 0, -3),
        [Joint.ShinLeft] = new(16, 0, 0), [Joint.ShinRight] = new(16, 0, 0),
    };

    public static readonly Pose Worship = new()
    {
        [Joint.Hips] = new(24, 0, 0), [Joint.Spine] = new(46, 0, 0), [Joint.Chest] = new(16, 0, 0), [Joint.Head] = new(10, 0, 0),
        [Joint.ArmLeft] = new(-120, 0, 16), [Joint.ArmRight] = new(-120, 0, -16),
        [Joint.ForearmLeft] = new(-20, -20, 0), [Joint.ForearmRight] = new(-20, 20, 0),
        [Joint.ThighLeft] = new(-70, 0, 8), [Joint.ShinLeft] = new(136, 0, 0),
        [Joint.ThighRight] = new(-70, 0, -8), [Joint.ShinRight] = new(136, 0, 0),
    };

    public static readonly Pose SitDown = Seated(new(-26, 0, -20), new(-48, 44, 0), head: 6);
    public static readonly Pose Drink = Seated(new(-62, 0, -14), new(-104, 34, 0), head: -16);
    public static readonly Pose Toast = Seated(new(-84, 0, -10), new(-24, 10, 0), head: -4);

    /// <summary>Cross-legged; the right hand does something.</summary>
    static Pose Seated(Vector3 arm, Vector3 forearm, float head) => new()
    {
        IsSeated = true,
        [Joint.Spine] = new(2, 0, 0), [Joint.Head] = new(head, 0, 0),
        [Joint.ThighLeft] = new(-80, 40, 0), [Joint.ThighRight] = new(-80, -40, 0),
        [Joint.ShinLeft] = new(0, 0, -162), [Joint.ShinRight] = new(0, 0, 166),
        [Joint.ArmLeft] = new(-26, 0, 20), [Joint.ArmRight] = arm,
        [Joint.ForearmLeft] = new(-48, -44, 0), [Joint.ForearmRight] = forearm,
    };
}
