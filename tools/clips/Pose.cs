namespace Tools;

/// <summary>
/// Turns of the joints in degrees. X bends forward (a hanging arm or leg needs a negative X to swing forward),
/// Y turns to the left, Z tips to the right: a positive Z lifts the left arm sideways, a negative one the right arm.
/// </summary>
sealed class Pose
{
    /// <summary>How the front of the robe moves and bends to fall over crossed legs. What is too long of it goes into the ground.</summary>
    static readonly Vector3 OverKnees = new(0, 0.06f, -0.04f), DownFromKnees = new(-40, 0, 0);

    readonly Vector3[] degrees = new Vector3[Skeleton.Count];

    /// <summary>A step aside or forward; Y is the height of a jump, see <see cref="Grounding"/>.</summary>
    public Vector3 Hips { get; init; }

    /// <summary>Cross-legged on the ground.</summary>
    public bool IsSeated { get; init; }

    public Vector3 this[Joint joint]
    {
        get => degrees[(int)joint];
        init => degrees[(int)joint] = value;
    }

    public Quaternion Rotation(Joint joint)
    {
        // nobody poses the skirt by hand: its front goes with the leg that is farther forward, its back with the other
        var turn = joint switch
        {
            Joint.SkirtFront when IsSeated => DownFromKnees,
            Joint.SkirtBack when IsSeated => Vector3.Zero,
            Joint.SkirtFront => new Vector3(0.92f * MathF.Min(this[Joint.ThighLeft].X, this[Joint.ThighRight].X), 0, 0),
            Joint.SkirtBack => new Vector3(0.92f * MathF.Max(this[Joint.ThighLeft].X, this[Joint.ThighRight].X), 0, 0),
            _ => this[joint],
        };
        var radians = turn * (MathF.PI / 180);
        return Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z);
    }

    /// <summary>The place of a joint as seen from its parent.</summary>
    public Vector3 Place(Joint joint) => Skeleton.LocalPlace(joint) + (IsSeated && joint == Joint.SkirtFront ? OverKnees : Vector3.Zero);

    public static Pose Blend(Pose from, Pose to, float amount)
    {
        var result = new Pose { Hips = Vector3.Lerp(from.Hips, to.Hips, amount), IsSeated = from.IsSeated && to.IsSeated };
        for (int i = 0; i < Skeleton.Count; i++)
            result.degrees[i] = Vector3.Lerp(from.degrees[i], to.degrees[i], amount);
        return result;
    }
}
