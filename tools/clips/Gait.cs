namespace Tools;

/// <summary>
/// A way to walk or run. Feet come first: on the ground they go back exactly as fast as the body goes forward, and the legs
/// reach for them. So nobody slides who moves at the speed of the clip.
/// </summary>
/// <param name="Speed">Units a second.</param>
/// <param name="Length">Seconds for two steps.</param>
/// <param name="Contact">The part of that time in which a foot is on the ground.</param>
/// <param name="Height">Of the hip joints.</param>
sealed record Gait(float Speed, float Length, float Contact, float Height)
{
    /// <summary>The lowest point of the foot that is lifted last, as seen from the ankle.</summary>
    static readonly Vector2 Ball = new(0.08f, -0.07f);

    static readonly float LegPart = Skeleton.LocalPlace(Joint.ShinLeft).Length();

    /// <summary>How high a foot swings, and how far its heel rises behind, in degrees.</summary>
    public float Lift { get; init; }

    public float HeelRise { get; init; }
    public float Bob { get; init; }

    /// <summary>Of the upper body, in degrees: forwards, and with the arms.</summary>
    public float Lean { get; init; }

    public float ArmSwing { get; init; }
    public float ElbowBend { get; init; }

    public Pose PoseAt(float time)
    {
        float phase = time / Length, height = Height - Bob * MathF.Cos((phase - Contact / 2) * 2 * MathF.Tau);
        var (left, right) = (FootAt(phase), FootAt(phase + 0.5f));
        var (thighLeft, shinLeft) = Reach(left.Ankle, height);
        var (thighRight, shinRight) = Reach(right.Ankle, height);
        float swing = MathF.Cos((phase - 0.04f) * MathF.Tau), bounce = MathF.Sin(phase * 2 * MathF.Tau);
        return new Pose
        {
            Hips = new(0, MathF.Min(left.Ankle.Y, right.Ankle.Y) + Ball.Y, 0),
            [Joint.ThighLeft] = new(thighLeft, 0, 0), [Joint.ShinLeft] = new(shinLeft, 0, 0),
            [Joint.FootLeft] = new(left.Tip - thighLeft - shinLeft, 0, 0),
            [Joint.ThighRight] = new(thighRight, 0, 0), [Joint.ShinRight] = new(shinRight, 0, 0),
            [Joint.FootRight] = new(right.Tip - thighRight - shinRight, 0, 0),
            [Joint.Spine] = new(Lean, swing * ArmSwing * 0.3f, 0), [Joint.Head] = new(-Lean * 0.7f, -swing * ArmSwing * 0.25f, 0),
            [Joint.ArmLeft] = new(swing * ArmSwing, 0, 13), [Joint.ArmRight] = new(-swing * ArmSwing, 0, -13),
            [Joint.ForearmLeft] = new(-ElbowBend + swing * 8, 0, 0), [Joint.ForearmRight] = new(-ElbowBend - swing * 8, 0, 0),
            // a staff or a club does not swing with the arm
            [Joint.HandRight] = new((ElbowBend + swing * (ArmSwing + 8)) * 0.85f, 0, 0),
            [Joint.Hair] = new(-Lean - bounce * 6, 0, 0),
        };
    }

    /// <summary>Where the ankle is, forwards and upwards from the ground below the hips, and how far the toes point down.</summary>
    (Vector2 Ankle, float Tip) FootAt(float phase)
    {
        phase -= MathF.Floor(phase);
        float half = Speed * Length * Contact / 2, tip, lift = 0, at;
        if (phase < Contact)
        {
            float part = phase / Contact;
            at = half * (1 - 2 * part);
            tip = HeelRise * Noise.Ease((part - 0.5f) * 2);
        }
        else
        {
            float part = (phase - Contact) / (1 - Contact);
            at = half * (2 * Noise.Ease(part) - 1);
            tip = HeelRise * (1 - Noise.Ease(part * 1.2f)) - 14 * MathF.Sin(part * MathF.PI) * part;
            lift = Lift * MathF.Sin(part * MathF.PI) * (1.3f - 0.6f * part);
        }
        var (sin, cos) = MathF.SinCos(tip * MathF.PI / 180);
        var fromBall = new Vector2(-Ball.Y * sin - Ball.X * cos, -Ball.Y * cos + Ball.X * sin);
        // the ball of the foot is in front of the ankle, so the body stands a little before the middle of the step
        return (new Vector2(at + Ball.X * 0.3f, lift) + fromBall, tip);
    }

    /// <summary>Turns of thigh and shin that bring the ankle to its place. Both are equally long.</summary>
    static (float Thigh, float Shin) Reach(Vector2 ankle, float height)
    {
        var way = ankle - new Vector2(0, height);
        float bend = MathF.Acos(MathF.Min(way.Length() / (2 * LegPart), 1)), forward = MathF.Atan2(way.X, -way.Y);
        return (-(forward + bend) * 180 / MathF.PI, 2 * bend * 180 / MathF.PI);
    }
}
