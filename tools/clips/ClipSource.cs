namespace Tools;

/// <summary>A clip as its author writes it: a pose for any time.</summary>
sealed record ClipSource(string Name, float Length, Func<float, Pose> PoseAt)
{
    /// <summary>When a blow lands: the game then does the harm, and is heard a little before.</summary>
    public float? Blow { get; init; }

    /// <summary>The sword is in the hand; else it is in its sheath.</summary>
    public bool IsArmed { get; init; }

    /// <inheritdoc cref="Movement.Pace"/>
    public float Pace { get; init; }

    /// <summary>What the game is told while the clip plays.</summary>
    public IEnumerable<ClipEvent> Events => Blow is not { } time ? [] :
        [new ClipEvent(time - 0.05f, "OnAudioFireEvent", Name), new ClipEvent(time, "OnEffectFireEvent", Name)];

    public static ClipSource Of(string name, Gait gait) => new(name, gait.Length, gait.PoseAt) { Pace = gait.Speed };

    /// <summary>A clip of a fight: the sword is drawn.</summary>
    public static ClipSource Armed(string name, params (float Time, Pose Pose)[] keys) => FromKeys(name, keys) with { IsArmed = true };

    /// <summary>A clip that eases from pose to pose.</summary>
    public static ClipSource FromKeys(string name, params (float Time, Pose Pose)[] keys)
    {
        return new ClipSource(name, keys[^1].Time, time =>
        {
            int next = Array.FindIndex(keys, key => key.Time >= time);
            if (next <= 0)
                return keys[next < 0 ? ^1 : 0].Pose;
            var (from, to) = (keys[next - 1], keys[next]);
            float t = (time - from.Time) / (to.Time - from.Time);
            return Pose.Blend(from.Pose, to.Pose, t * t * (3 - 2 * t));
        });
    }
}
