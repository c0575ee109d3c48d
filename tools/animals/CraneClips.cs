namespace Tools;

/// <summary>The skeleton of a crane, and how it stands, walks and flies.</summary>
static class CraneClips
{
    public const int Body = 0, Neck = 1, Head = 2, WingLeft = 3, TipLeft = 4, WingRight = 5, TipRight = 6,
        LegLeft = 7, FootLeft = 8, LegRight = 9, FootRight = 10;

    static readonly Bone[] Bones =
    [
        new("Body", -1, new(0, 0.95f, 0)), new("Neck", Body, new(0, 1.05f, 0.34f)), new("Head", Neck, new(0, 1.66f, 0.5f)),
        new("WingLeft", Body, new(0.14f, 1.08f, 0.1f)), new("TipLeft", WingLeft, new(0.8f, 1.08f, 0.06f)),
        new("WingRight", Body, new(-0.14f, 1.08f, 0.1f)), new("TipRight", WingRight, new(-0.8f, 1.08f, 0.06f)),
        new("LegLeft", Body, new(0.1f, 0.8f, -0.06f)), new("FootLeft", LegLeft, new(0.1f, 0.42f, -0.08f)),
        new("LegRight", Body, new(-0.1f, 0.8f, -0.06f)), new("FootRight", LegRight, new(-0.1f, 0.42f, -0.08f)),
    ];

    public static Anatomy Anatomy { get; } = new(Bones,
    [
        new("idle_b", 4, time => Stand(Wave(time / 4), 0), []),
        new("walk", 1.2f, time => Stand(Wave(time / 0.6f), Wave(time / 1.2f) * 26), []),
        new("run", 1.1f, time => Fly(time / 1.1f), []),
    ]);

    /// <summary>With folded wings; the legs swing against each other.</summary>
    static Posture Stand(float breath, float stride) => Pose(0.01f * breath,
        (Neck, new(4 + breath * 3, 0, 0)), (Head, new(-4 - breath * 4, breath * 4, 0)),
        (WingLeft, new(16, 82, -8)), (TipLeft, new(0, 14, -62)), (WingRight, new(16, -82, 8)), (TipRight, new(0, -14, 62)),
        (LegLeft, new(-stride, 0, 0)), (FootLeft, new(MathF.Max(0, stride), 0, 0)),
        (LegRight, new(stride, 0, 0)), (FootRight, new(MathF.Max(0, -stride), 0, 0)));

    /// <summary>Stretched out, legs behind; the tips of the wings follow a little late.</summary>
    static Posture Fly(float turn)
    {
        float beat = 8 + 30 * Wave(turn), tip = 26 * Wave(turn - 0.16f);
        return Pose(0.04f - 0.05f * Wave(turn),
            (Body, new(4, 0, 0)), (Neck, new(48, 0, 0)), (Head, new(-46, 0, 0)),
            (WingLeft, new(0, 0, beat)), (TipLeft, new(0, 0, tip)), (WingRight, new(0, 0, -beat)), (TipRight, new(0, 0, -tip)),
            (LegLeft, new(78, 0, 0)), (FootLeft, new(8, 0, 0)), (LegRight, new(82, 0, 0)), (FootRight, new(4, 0, 0)));
    }

    static Posture Pose(float lift, params (int Bone, Vector3 Degrees)[] turns)
    {
        JointPlace[] joints = [.. Bones.Select((_, i) => new JointPlace(Anatomy.LocalPlace(i), Quaternion.Identity))];
        foreach (var (bone, degrees) in turns)
        {
            var radians = degrees * (MathF.PI / 180);
            joints[bone] = joints[bone] with { Rotation = Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z) };
        }
        joints[Body] = joints[Body] with { Position = Bones[Body].Place + new Vector3(0, lift, 0) };
        return new Posture(joints);
    }

    static float Wave(float turns) => MathF.Sin(turns * MathF.Tau);
}
