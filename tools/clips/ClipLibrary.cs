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
        ClipSource.FromKeys("tiaoWu",
            (0, OnGuard), (0.6f, SwordHigh), (1.1f, SweepEnd), (1.8f, CraneStance), (2.4f, CraneStance),
            (2.9f, Thrust), (3.4f, SweepStart), (3.8f, SweepEnd), (4.4f, OnGuard)),
        ClipSource.FromKeys("attack_01", (0, OnGuard), (0.25f, SwordHigh), (0.42f, SwordLow), (0.6f, SwordLow), (0.9f, OnGuard)),
        ClipSource.FromKeys("attack_02", (0, OnGuard), (0.25f, SweepStart), (0.45f, SweepEnd), (0.6f, SweepEnd), (0.9f, OnGuard)),
        ClipSource.FromKeys("attack_03", (0, OnGuard), (0.3f, CraneStance), (0.5f, Thrust), (0.75f, Thrust), (1.1f, OnGuard)),
        ClipSource.FromKeys("hit_a", (0, OnGuard), (0.1f, Struck), (0.25f, Struck), (0.5f, OnGuard)),
        ClipSource.FromKeys("dead", (0, Struck), (0.4f, Kneel), (0.7f, Kneel), (1.2f, Fallen), (2.0f, Fallen)),
        ClipSource.FromKeys("shengli", (0, Stand), (0.25f, OnGuard), (0.6f, Cheer), (0.9f, Stand), (1.2f, Cheer), (1.6f, Stand)),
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

    static float Wave(float turns) => MathF.Sin(turns * MathF.Tau);
}
