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
