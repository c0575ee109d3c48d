namespace Tools;

/// <summary>A clip as its author writes it: a pose for any time.</summary>
sealed record ClipSource(string Name, float Length, Func<float, Pose> PoseAt)
{
    /// <summary>When a blow lands: the game then does the harm, and is heard a little before.</summary>
    public float? Blow { get; init; }

    /// <summary>What the game is told while the clip plays.</summary>
    public IEnumerable<ClipEvent> Events => Blow is not { } time ? [] :
        [new ClipEvent(time - 0.05f, "OnAudioFireEvent", Name), new ClipEvent(time, "OnEffectFireEvent", Name)];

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
