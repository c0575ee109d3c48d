namespace Tools;

/// <summary>The key poses that fights, falls and cheers are made of.</summary>
static partial class Poses
{
    public static readonly Pose Stand = new()
    {
        [Joint.ArmLeft] = new(0, 0, 12), [Joint.ArmRight] = new(0, 0, -12),
        [Joint.ForearmLeft] = new(-18, 0, 0), [Joint.ForearmRight] = new(-18, 0, 0),
    };

    public static readonly Pose OnGuard = new()
    {
        [Joint.Spine] = new(4, -14, 0), [Joint.Head] = new(0, 12, 0),
        [Joint.ArmRight] = new(-35, 0, -32), [Joint.ForearmRight] = new(-60, 20, 0),
        [Joint.ArmLeft] = new(-40, 0, 40), [Joint.ForearmLeft] = new(-70, -30, 0),
        [Joint.ThighLeft] = new(-30, 0, 8), [Joint.ShinLeft] = new(32, 0, 0),
        [Joint.ThighRight] = new(14, 0, -10), [Joint.ShinRight] = new(20, 0, 0),
    };

    /// <summary>On guard, with the weight on the front foot.</summary>
    public static readonly Pose Wary = new()
    {
        Hips = new(0.01f, 0, 0.05f),
        [Joint.Spine] = new(7, -18, 0), [Joint.Head] = new(0, 16, 0),
        [Joint.ArmRight] = new(-42, 0, -30), [Joint.ForearmRight] = new(-54, 18, 0),
        [Joint.ArmLeft] = new(-46, 0, 36), [Joint.ForearmLeft] = new(-64, -30, 0),
        [Joint.ThighLeft] = new(-36, 0, 8), [Joint.ShinLeft] = new(42, 0, 0),
        [Joint.ThighRight] = new(17, 0, -10), [Joint.ShinRight] = new(20, 0, 0), [Joint.Hair] = new(4, 0, 0),
    };

    /// <summary>On guard, with the weight on the back foot.</summary>
    public static readonly Pose Crouch = new()
    {
        Hips = new(-0.01f, 0, -0.03f),
        [Joint.Spine] = new(3, -8, 0), [Joint.Head] = new(2, 6, 0),
        [Joint.ArmRight] = new(-30, 0, -34), [Joint.ForearmRight] = new(-68, 22, 0),
        [Joint.ArmLeft] = new(-36, 0, 42), [Joint.ForearmLeft] = new(-78, -30, 0),
        [Joint.ThighLeft] = new(-30, 0, 8), [Joint.ShinLeft] = new(30, 0, 0),
        [Joint.ThighRight] = new(8, 0, -10), [Joint.ShinRight] = new(30, 0, 0), [Joint.Hair] = new(-3, 0, 0),
    };

    public static readonly Pose SwordHigh = new()
    {
        Hips = new(0, 0, -0.04f),
        [Joint.Spine] = new(-10, -16, 0), [Joint.Head] = new(4, 10, 0),
        [Joint.ArmRight] = new(-150, 0, -48), [Joint.ForearmRight] = new(-30, 0, 0),
        [Joint.ArmLeft] = new(-60, 0, 50), [Joint.ForearmLeft] = new(-30, 0, 0),
        [Joint.ThighLeft] = new(-30, 0, 6), [Joint.ShinLeft] = new(34, 0, 0),
        [Joint.ThighRight] = new(16, 0, -8), [Joint.ShinRight] = new(10, 0, 0),
    };

    public static readonly Pose SwordLow = new()
    {
        Hips = new(0, 0, 0.14f),
        [Joint.Spine] = new(16, 16, 0), [Joint.Head] = new(-12, -8, 0),
        [Joint.ArmRight] = new(-62, 0, -8), [Joint.ForearmRight] = new(-8, 0, 0),
        [Joint.ArmLeft] = new(34, 0, 52), [Joint.ForearmLeft] = new(-20, 0, 0),
        [Joint.ThighLeft] = new(-46, 0, 6), [Joint.ShinLeft] = new(46, 0, 0),
        [Joint.ThighRight] = new(30, 0, -8), [Joint.ShinRight] = new(12, 0, 0),
    };

    public static readonly Pose Thrust = new()
    {
        Hips = new(0, 0, 0.18f),
        [Joint.Spine] = new(10, 34, 0), [Joint.Head] = new(-4, -30, 0),
        [Joint.ArmRight] = new(-92, 0, -10), [Joint.HandRight] = new(68, 0, 0),
        [Joint.ArmLeft] = new(20, 0, 80), [Joint.ForearmLeft] = new(-10, 0, 0),
        [Joint.ThighLeft] = new(-50, 0, 4), [Joint.ShinLeft] = new(48, 0, 0),
        [Joint.ThighRight] = new(34, 0, -6), [Joint.ShinRight] = new(6, 0, 0),
    };

    public static readonly Pose SweepStart = new()
    {
        [Joint.Spine] = new(4, -40, 0), [Joint.Head] = new(0, 36, 0),
        [Joint.ArmRight] = new(-30, 0, -88), [Joint.ForearmRight] = new(-20, 0, 0),
        [Joint.ArmLeft] = new(-70, 0, 20), [Joint.ForearmLeft] = new(-50, -20, 0),
        [Joint.ThighLeft] = new(-24, 0, 12), [Joint.ShinLeft] = new(26, 0, 0),
        [Joint.ThighRight] = new(10, 0, -14), [Joint.ShinRight] = new(16, 0, 0),
    };

    public static readonly Pose SweepEnd = new()
    {
        Hips = new(0, 0, 0.06f),
        [Joint.Spine] = new(8, 48, 0), [Joint.Head] = new(0, -36, 0),
        [Joint.ArmRight] = new(-85, 0, -4), [Joint.ForearmRight] = new(-10, 0, 0), [Joint.HandRight] = new(50, 0, 0),
        [Joint.ArmLeft] = new(20, 0, 84), [Joint.ForearmLeft] = new(-20, 0, 0),
        [Joint.ThighLeft] = new(-34, 0, 12), [Joint.ShinLeft] = new(38, 0, 0),
        [Joint.ThighRight] = new(20, 0, -14), [Joint.ShinRight] = new(18, 0, 0),
    };

    public static readonly Pose CraneStance = new()
    {
        [Joint.Spine] = new(-4, 8, -5), [Joint.Head] = new(0, 8, 4),
        [Joint.ArmRight] = new(-20, 0, -105), [Joint.HandRight] = new(30, 0, 0),
        [Joint.ArmLeft] = new(-30, 0, 130), [Joint.ForearmLeft] = new(-30, 0, 30),
        [Joint.ThighLeft] = new(-70, 20, 0), [Joint.ShinLeft] = new(95, 0, 0), [Joint.FootLeft] = new(30, 0, 0),
    };

    public static readonly Pose Struck = new()
    {
        Hips = new(0, 0, -0.14f),
        [Joint.Spine] = new(-26, 14, 0), [Joint.Head] = new(-18, 0, 8),
        [Joint.ArmLeft] = new(-50, 0, 50), [Joint.ArmRight] = new(-50, 0, -50),
        [Joint.ForearmLeft] = new(-50, 0, 0), [Joint.ForearmRight] = new(-50, 0, 0),
        [Joint.ThighLeft] = new(-24, 0, 0), [Joint.ShinLeft] = new(14, 0, 0), [Joint.ThighRight] = new(10, 0, 0),
        [Joint.ShinRight] = new(24, 0, 0),
    };

    public static readonly Pose Kneel = new()
    {
        Hips = new(0, 0, -0.04f),
        [Joint.Spine] = new(24, 0, 0), [Joint.Head] = new(24, 0, 0),
        [Joint.ArmLeft] = new(-10, 0, 24), [Joint.ArmRight] = new(-10, 0, -24),
        [Joint.ThighLeft] = new(-14, 0, 6), [Joint.ShinLeft] = new(104, 0, 0),
        [Joint.ThighRight] = new(-14, 0, -6), [Joint.ShinRight] = new(104, 0, 0),
    };

    public static readonly Pose Fallen = new()
    {
        [Joint.Hips] = new(-88, 0, 0), [Joint.Head] = new(6, 30, 0),
        [Joint.ArmLeft] = new(0, 0, 70), [Joint.ArmRight] = new(0, 0, -60), [Joint.ForearmLeft] = new(-20, 0, 0),
        [Joint.ThighLeft] = new(-10, 0, 12), [Joint.ThighRight] = new(0, 0, -8), [Joint.ShinLeft] = new(20, 0, 0),
    };

    public static readonly Pose Cheer = new()
    {
        Hips = new(0, 0.16f, 0),
        [Joint.Spine] = new(-6, 0, 0), [Joint.Head] = new(-8, 0, 0),
        [Joint.ArmRight] = new(-20, 0, -142), [Joint.ForearmRight] = new(0, 0, -10),
        [Joint.ArmLeft] = new(-20, 0, 128), [Joint.ForearmLeft] = new(0, 0, 40),
        [Joint.ThighLeft] = new(-26, 0, 8), [Joint.ShinLeft] = new(44, 0, 0), [Joint.ShinRight] = new(30, 0, 0),
    };
}
