using Engine.Lua;

namespace Engine;

/// <summary>
/// A story on a timeline. Its file has a line for each track, which names the track's class, and below it a line for each clip:
/// "clip start=2 seconds=3" with the clip's settings. What stands on the track's line holds for all its clips.
/// It is shared by all that play it, so it refers to things of the scene by their path.
/// </summary>
public sealed class Sequence : DataAsset
{
    internal List<SequenceClip> Clips { get; } = [];

    /// <summary>In seconds: where the last clip ends.</summary>
    public double Duration { get; private set; }

    /// <summary>Reads ".sequence" files.</summary>
    internal static Func<EngineObject?> Read(AssetFile file)
    {
        var values = file.Values();
        var clips = SourceText.Read(file.Text, values).SelectMany(track => ReadTrack(track, values)).ToList();
        return () =>
        {
            var sequence = new Sequence();
            var links = new ContentLinks(file.Bundle);
            foreach (var (type, fields, start, seconds) in clips)
            {
                var asset = (ClipAsset)Activator.CreateInstance(type)!;
                fields.Apply(asset, links);
                sequence.Clips.Add(new SequenceClip(asset, start, seconds));
                sequence.Duration = Math.Max(sequence.Duration, start + seconds);
            }
            return sequence;
        };
    }

    static IEnumerable<(Type Type, ContentFields Fields, float Start, float Seconds)> ReadTrack(SourceNode track, ContentValues values)
    {
        if (ContentTypes.Find(track.Kind) is not { IsAbstract: false } type || !type.IsSubclassOf(typeof(SequenceTrack)))
        {
            values.Report(track.Line, $"there is no track \"{track.Kind}\"");
            yield break;
        }
        var clipType = ((SequenceTrack)Activator.CreateInstance(type)!).ClipType;
        foreach (var clip in track.Children)
        {
            if (clip.Kind != "clip" || clip.Plain.Count > 0)
            {
                values.Report(clip.Line, "here stands \"clip start=0 seconds=1\"");
                continue;
            }
            float start = clip.Take("start") is { } from ? values.Number(from) : 0;
            float seconds = clip.Take("seconds") is { } length ? values.Number(length) : 0;
            if (start < 0 || seconds <= 0)
                values.Report(clip.Line, "a clip needs seconds=… and cannot start before 0");
            clip.Pairs.AddRange(track.Pairs.Where(shared => !clip.Pairs.Exists(own => own.Key == shared.Key)).ToArray());
            yield return (clipType, ContentFields.Read(clipType, clip, values), start, seconds);
        }
    }
}

/// <summary>A clip at its place on the timeline.</summary>
sealed record SequenceClip(ClipAsset Asset, float Start, float Seconds);

/// <summary>
/// Plays a sequence on the objects below its own. A run begins with <see cref="Play"/> and ends with <see cref="Stop"/> or by
/// itself; then <see cref="Time"/> stays at the end until somebody stops it.
/// </summary>
[InContent, LuaBound]
public sealed class SequencePlayer : Component
{
    static readonly HookRun Steps = new(static _ => 0, static player => ((SequencePlayer)player).Step());

    readonly List<(SequenceClip Clip, ClipPlay Play)> ahead = [];
    readonly List<ClipPlay> passed = [];
    Sequence? sequence;
    bool isFresh, hasRun;

    /// <summary>Another one in its place ends the run.</summary>
    public Sequence? Sequence
    {
        get => sequence;
        set
        {
            if (sequence == value)
                return;
            Stop();
            sequence = value;
        }
    }

    /// <summary>Begins as soon as the object is active.</summary>
    public bool PlayOnEnable { get; set; }

    /// <summary>In seconds.</summary>
    public double Time { get; private set; }
    /// <summary>In seconds.</summary>
    public double Duration => sequence?.Duration ?? 0;

    /// <summary>Not moving on: paused, stopped or at its end.</summary>
    public bool IsPaused { get; private set; } = true;

    internal static void RunAll() => Steps.Run();

    internal static void Reset() => Steps.Clear();

    /// <summary>Goes on when it is paused, begins anew when it has ended.</summary>
    public void Play()
    {
        if (sequence == null || hasRun && !IsPaused)
            return;
        if (!hasRun)
            Begin();
        IsPaused = false;
    }

    public void Pause() => IsPaused = true;

    /// <summary>Does what Play does.</summary>
    public void Resume() => Play();

    public void Stop()
    {
        EndRun();
        Time = 0;
    }

    protected override void OnEnabled()
    {
        Steps.Add(this);
        if (PlayOnEnable)
            Play();
    }

    protected override void OnDestroyed() => EndRun();

    protected internal override void OnCopied(Component original, ObjectCopy copy) => sequence = ((SequencePlayer)original).sequence;

    void Begin()
    {
        (Time, isFresh, hasRun) = (0, true, true);
        foreach (var clip in sequence!.Clips)
            ahead.Add((clip, clip.Asset.MakePlay(this)));
    }

    void EndRun()
    {
        (IsPaused, hasRun) = (true, false);
        // a play may stop the player, or begin another run
        ClipPlay[] ending = [.. passed, .. ahead.Select(entry => entry.Play)];
        ahead.Clear();
        passed.Clear();
        foreach (var play in ending)
            Guard.Run("A clip could not end", static play => play.OnEnd(), play);
    }

    /// <summary>The first step shows the beginning.</summary>
    void Step()
    {
        if (IsPaused)
            return;
        Time = isFresh ? 0 : Math.Min(Time + Clock.Delta, Duration);
        isFresh = false;
        for (int i = 0; i < ahead.Count && !IsPaused; i++)
        {
            var (clip, play) = ahead[i];
            float time = (float)Time - clip.Start;
            if (time < 0)
                continue;
            if (time < clip.Seconds)
            {
                Guard.Run("A clip failed", static run => run.play.OnFrame(run.time, run.Seconds), (play, time, clip.Seconds));
                continue;
            }
            ahead.RemoveAt(i--);
            passed.Add(play);
            Guard.Run("A clip failed", static run => run.play.OnPassed(run.Seconds), (play, clip.Seconds));
        }
        if (Time < Duration || IsPaused)
            return;
        double end = Time;
        EndRun();
        Time = end;
    }
}
