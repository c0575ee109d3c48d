using static Tools.Poses;

namespace Tools;

/// <summary>The clips of all characters. They are written into the GLB files and read back from there.</summary>
static class ClipLibrary
{
    public static IReadOnlyList<ClipSource> All { get; } =
    [
        new("idle_b", 2.4f, Idle),
        new("walk", 1.0f, time => Stride(time, 28, 6, 0)),
        new("run", 0.6f, time => Stride(time / 0.6f, 50, 18, 0.08f)),
        new("daZuo", 4.0f, Sit),
        ClipSource.FromKeys("idle_c", (0, Stand), (0.5f, LookLeft), (1.3f, LookLeft), (1.9f, LookRight), (2.6f, LookRight),
            (3.1f, Stand), (3.7f, Stretch), (4.5f, Stretch), (5.2f, Stand)),
        ClipSource.FromKeys("idle_a", (0, Stand), (0.5f, Gather), (0.8f, Gather), (1.2f, Scatter), (1.7f, Scatter), (2.4f, Stand)),
        ClipSource.FromKeys("idle_d", (0, Stand), (0.4f, Greet), (0.9f, Bow), (1.5f, Bow), (2.0f, Greet), (2.6f, Stand)),
        ClipSource.FromKeys("tiaoWu",
            (0, OnGuard), (0.6f, SwordHigh), (1.1f, SweepEnd), (1.8f, CraneStance), (2.4f, CraneStance),
            (2.9f, Thrust), (3.4f, SweepStart), (3.8f, SweepEnd), (4.4f, OnGuard)),
        ClipSource.FromKeys("attack_01", (0, OnGuard), (0.25f, SwordHigh), (0.42f, SwordLow), (0.6f, SwordLow), (0.9f, OnGuard)) with { Blow = 0.42f },
        ClipSource.FromKeys("attack_02", (0, OnGuard), (0.25f, SweepStart), (0.45f, SweepEnd), (0.6f, SweepEnd), (0.9f, OnGuard)) with { Blow = 0.45f },
        ClipSource.FromKeys("attack_03", (0, OnGuard), (0.3f, CraneStance), (0.5f, Thrust), (0.75f, Thrust), (1.1f, OnGuard)) with { Blow = 0.5f },
        ClipSource.FromKeys("skill_01", (0, OnGuard), (0.25f, Gather), (0.4f, PalmsOut), (0.75f, PalmsOut), (1.1f, OnGuard)) with { Blow = 0.4f },
        ClipSource.FromKeys("skill_02", (0, OnGuard), (0.2f, Kneel), (0.34f, Leap), (0.5f, SwordLow), (0.8f, SwordLow), (1.2f, OnGuard)) with { Blow = 0.5f },
        ClipSource.FromKeys("skill_03", (0, OnGuard), (0.22f, SweepStart), (0.4f, SweepEnd), (0.56f, SweepStart), (0.72f, Thrust),
            (1, Thrust), (1.3f, OnGuard)) with { Blow = 0.72f },
        ClipSource.FromKeys("hit_a", (0, OnGuard), (0.1f, Struck), (0.25f, Struck), (0.5f, OnGuard)),
        ClipSource.FromKeys("dead", (0, Struck), (0.4f, Kneel), (0.7f, Kneel), (1.2f, Fallen), (2.0f, Fallen)),
        ClipSource.FromKeys("shengli", (0, Stand), (0.25f, OnGuard), (0.6f, Cheer), (0.9f, Stand), (1.2f, Cheer), (1.6f, Stand)),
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

    /// <summary>Walking and running: the legs swing against each other, the arms against the legs.</summary>
    static Pose Stride(float phase, float swing, float lean, float jump)
    {
        float left = Wave(phase), right = -left;
        return new Pose
        {
            Hips = new(0, jump * (0.5f + 0.5f * Wave(phase * 2 + 0.2f)), 0),
            [Joint.Hips] = new(0, left * 6, 0), [Joint.Spine] = new(lean, -left * 9, 0),
            [Joint.Head] = new(-lean * 0.7f, left * 4, 0),
            [Joint.ThighLeft] = new(-left * swing - lean * 0.6f, 0, 0),
            [Joint.ThighRight] = new(-right * swing - lean * 0.6f, 0, 0),
            [Joint.ShinLeft] = new(6 + swing * 1.4f * MathF.Max(0, Wave(phase + 0.2f)), 0, 0),
            [Joint.ShinRight] = new(6 + swing * 1.4f * MathF.Max(0, Wave(phase + 0.7f)), 0, 0),
            [Joint.ArmLeft] = new(left * swing, 0, 14), [Joint.ArmRight] = new(right * swing, 0, -14),
            [Joint.ForearmLeft] = new(-20 - swing, 0, 0), [Joint.ForearmRight] = new(-20 - swing, 0, 0),
            [Joint.Hair] = new(-lean - Wave(phase * 2) * 6, 0, 0),
        };
    }

    /// <summary>Cross-legged on the ground, hands in the lap.</summary>
    static Pose Sit(float time)
    {
        float breath = Wave(time / 4);
        return new Pose
        {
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
