using static Tools.Poses;

namespace Tools;

/// <summary>The clips of all characters. They are written into the GLB files and read back from there.</summary>
static class ClipLibrary
{
    public static IReadOnlyList<ClipSource> All { get; } =
    [
        new("idle_b", 2.4f, Idle),
        ClipSource.Of("walk", new Gait(Speed: 2.6f, Length: 0.56f, Contact: 0.38f, Height: 0.52f)
            { Lift = 0.09f, HeelRise = 40, Bob = -0.006f, Lean = 6, ArmSwing = 30, ElbowBend = 32 }),
        ClipSource.Of("run", new Gait(Speed: 5.6f, Length: 0.52f, Contact: 0.2f, Height: 0.5f)
            { Lift = 0.22f, HeelRise = 52, Bob = 0.02f, Lean = 17, ArmSwing = 52, ElbowBend = 78 }),
        new("daZuo", 4.0f, Sit),
        ClipSource.FromKeys("idle_c", (0, Stand), (0.5f, LookLeft), (1.3f, LookLeft), (1.9f, LookRight), (2.6f, LookRight),
            (3.1f, Stand), (3.7f, Stretch), (4.5f, Stretch), (5.2f, Stand)),
        ClipSource.Armed("idle_a", (0, OnGuard), (0.7f, Wary), (1.3f, OnGuard), (1.9f, Crouch), (2.6f, OnGuard)),
        ClipSource.FromKeys("idle_d", (0, Stand), (0.4f, Greet), (0.9f, Bow), (1.5f, Bow), (2.0f, Greet), (2.6f, Stand)),
        ClipSource.Armed("tiaoWu",
            (0, OnGuard), (0.6f, SwordHigh), (1.1f, SweepEnd), (1.8f, CraneStance), (2.4f, CraneStance),
            (2.9f, Thrust), (3.4f, SweepStart), (3.8f, SweepEnd), (4.4f, OnGuard)),
        ClipSource.Armed("attack_01", (0, OnGuard), (0.25f, SwordHigh), (0.42f, SwordLow), (0.6f, SwordLow), (0.9f, OnGuard)) with { Blow = 0.42f },
        ClipSource.Armed("attack_02", (0, OnGuard), (0.25f, SweepStart), (0.45f, SweepEnd), (0.6f, SweepEnd), (0.9f, OnGuard)) with { Blow = 0.45f },
        ClipSource.Armed("attack_03", (0, OnGuard), (0.3f, CraneStance), (0.5f, Thrust), (0.75f, Thrust), (1.1f, OnGuard)) with { Blow = 0.5f },
        ClipSource.Armed("skill_01", (0, OnGuard), (0.25f, Gather), (0.4f, PalmsOut), (0.75f, PalmsOut), (1.1f, OnGuard)) with { Blow = 0.4f },
        ClipSource.Armed("skill_02", (0, OnGuard), (0.2f, Kneel), (0.34f, Leap), (0.5f, SwordLow), (0.8f, SwordLow), (1.2f, OnGuard)) with { Blow = 0.5f },
        ClipSource.Armed("skill_03", (0, OnGuard), (0.22f, SweepStart), (0.4f, SweepEnd), (0.56f, SweepStart), (0.72f, Thrust),
            (1, Thrust), (1.3f, OnGuard)) with { Blow = 0.72f },
        ClipSource.Armed("hit_a", (0, OnGuard), (0.1f, Struck), (0.25f, Struck), (0.5f, OnGuard)),
        ClipSource.Armed("dead", (0, Struck), (0.4f, Kneel), (0.7f, Kneel), (1.2f, Fallen), (2.0f, Fallen)),
        ClipSource.Armed("shengli", (0, Stand), (0.25f, OnGuard), (0.6f, Cheer), (0.9f, Stand), (1.2f, Cheer), (1.6f, Stand)),
        ClipSource.FromKeys("shibai", (0, Stand), (0.6f, Slump), (1.2f, Kneel), (3.0f, Kneel)),
        ClipSource.FromKeys("guibai", (0, Stand), (0.6f, Kneel), (1.2f, Worship), (2.2f, Worship), (3.0f, Kneel)),
        ClipSource.FromKeys("hejiu_01", (0, SitDown), (1.6f, SitDown), (2.2f, Drink), (3.0f, Drink), (3.6f, SitDown), (5.0f, SitDown)),
        ClipSource.FromKeys("Hejiu_02", (0, SitDown), (0.5f, Toast), (1.2f, Toast), (1.7f, Drink), (2.4f, Drink), (3.0f, SitDown)),
        new("ride", 3.0f, Ride),
    ];

    static Pose Idle(float time)
    {
        float breath = Wave(time / 2.4f);
        return new Pose
        {
            [Joint.Spine] = new(breath, 0, 0), [Joint.Chest] = new(breath * 1.5f, 0, 0),
            [Joint.Head] = new(-breath * 2, breath * 5, 0),
            [Joint.ArmLeft] = new(2, 0, 12 + breath * 2), [Joint.ArmRight] = new(2, 0, -12 - breath * 2),
            [Joint.ForearmLeft] = new(-18, 0, 0), [Joint.ForearmRight] = new(-18, 0, 0),
            [Joint.Hair] = new(breath * 4, 0, 0),
        };
    }

    /// <summary>Cross-legged on the ground, hands in the lap.</summary>
    static Pose Sit(float time)
    {
        float breath = Wave(time / 4);
        return new Pose
        {
            IsSeated = true,
            [Joint.Spine] = new(2 + breath, 0, 0), [Joint.Head] = new(8, 0, 0),
            [Joint.ThighLeft] = new(-80, 40, 0), [Joint.ThighRight] = new(-80, -40, 0),
            [Joint.ShinLeft] = new(0, 0, -162), [Joint.ShinRight] = new(0, 0, 166),
            [Joint.ArmLeft] = new(-26, 0, 20), [Joint.ArmRight] = new(-26, 0, -20),
            [Joint.ForearmLeft] = new(-48, -44, 0), [Joint.ForearmRight] = new(-48, 44, 0),
        };
    }

    /// <summary>Astride a mount that goes up and down.</summary>
    static Pose Ride(float time)
    {
        float sway = Wave(time / 3);
        return new Pose
        {
            [Joint.Spine] = new(6 + sway * 2, 0, sway), [Joint.Head] = new(-4 - sway * 2, 0, 0),
            [Joint.ThighLeft] = new(-66, 0, 34), [Joint.ThighRight] = new(-66, 0, -34),
            [Joint.ShinLeft] = new(74, 0, 0), [Joint.ShinRight] = new(74, 0, 0),
            [Joint.ArmLeft] = new(-34, 0, 10), [Joint.ArmRight] = new(-34, 0, -10),
            [Joint.ForearmLeft] = new(-40, -14, 0), [Joint.ForearmRight] = new(-40, 14, 0),
            [Joint.Hair] = new(-8 + sway * 5, 0, 0),
        };
    }

    static float Wave(float turns) => MathF.Sin(turns * MathF.Tau);
}
