namespace Engine;

/// <summary>A movement of a skeleton, sampled at even steps when it is loaded, so that playing needs no search for keys.</summary>
public sealed class Clip
{
    /// <summary>Samples a second, as a model reader takes them.</summary>
    public const int Rate = 30;

    readonly JointPlace[] places;
    readonly int lastFrame;

    /// <param name="places">All joints of the first frame, then all of the next; the last frame lies at the clip's end.</param>
    public Clip(string name, float length, int jointCount, JointPlace[] places, ClipExtras? extras = null)
    {
        if (jointCount < 1 || places.Length < jointCount || places.Length % jointCount != 0)
            throw new ArgumentException($"The clip \"{name}\" has {places.Length} places, which are no whole frames of {jointCount} joints.");
        (Name, Length, JointCount, this.places) = (name, length, jointCount, places);
        lastFrame = places.Length / jointCount - 1;
        Events = [.. (extras?.Events ?? []).OrderBy(happens => happens.Time)];
        Pace = extras?.Pace ?? 0;
    }

    public string Name { get; }

    /// <summary>Seconds.</summary>
    public float Length { get; }

    public int JointCount { get; }
    public ClipEvent[] Events { get; }

    /// <summary>Units a second that the feet go over the ground; 0 when the clip stays where it is.</summary>
    public float Pace { get; }

    /// <summary>Writes where all joints are at a time from 0 to <see cref="Length"/>.</summary>
    public void Sample(float time, Span<JointPlace> pose)
    {
        float at = Length > 0 ? Math.Clamp(time / Length, 0, 1) * lastFrame : 0;
        int frame = Math.Min((int)at, lastFrame);
        var before = places.AsSpan(frame * JointCount, JointCount);
        var after = places.AsSpan(Math.Min(frame + 1, lastFrame) * JointCount, JointCount);
        float part = at - frame;
        for (int i = 0; i < before.Length; i++)
            pose[i] = JointPlace.Blend(before[i], after[i], part);
    }
}

/// <summary>A marked method that a clip calls with a text when it gets to a time in seconds.</summary>
public readonly record struct ClipEvent(float Time, string Method, string Text);
