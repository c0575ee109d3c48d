namespace Engine;

/// <summary>A story on a timeline: tracks of clips that move things of a scene.</summary>
/// <param name="plan">The lines of its file.</param>
public sealed class Sequence(List<SourceNode> plan) : DataAsset
{
    internal List<SourceNode> Plan { get; } = plan;

    /// <summary>Reads ".sequence" files.</summary>
    internal static Func<EngineObject?> Read(AssetFile file)
    {
        var plan = SourceText.Read(file.Text, file.Values());
        return () => file.Mistakes.Count > 0 ? null : new Sequence(plan);
    }
}
