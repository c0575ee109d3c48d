namespace Engine;

/// <summary>What a unit does, step by step: an asset that its owner runs a copy of.</summary>
/// <param name="plan">The lines of its file.</param>
public sealed class BehaviourTree(List<SourceNode> plan) : DataAsset
{
    /// <summary>Set by the game. Without it <see cref="LocalBoard"/> serves.</summary>
    public Blackboard? Board { get; set; }

    public Blackboard LocalBoard { get; } = new();

    internal List<SourceNode> Plan { get; } = plan;

    /// <summary>Reads ".tree" files.</summary>
    internal static Func<EngineObject?> Read(AssetFile file)
    {
        var plan = SourceText.Read(file.Text, file.Values());
        return () => file.Mistakes.Count > 0 ? null : new BehaviourTree(plan);
    }
}
