namespace Engine;

/// <summary>
/// What a unit does, step by step: an asset of which each <see cref="TreeOwner"/> runs a copy of its own. The file is read once;
/// a copy only makes the tasks anew.
/// </summary>
public sealed class BehaviourTree : DataAsset
{
    readonly TreePlan plan;
    readonly TreeNode root;
    readonly List<Param> bound = [];
    Blackboard? boundTo;

    internal BehaviourTree(TreePlan plan)
    {
        this.plan = plan;
        root = plan.Make(bound);
    }

    /// <summary>Set by the game. Without it <see cref="LocalBoard"/> serves.</summary>
    public Blackboard? Board { get; set; }

    public Blackboard LocalBoard { get; } = new();

    /// <summary>Reads ".tree" files.</summary>
    internal static Func<EngineObject?> Read(AssetFile file)
    {
        var values = file.Values();
        var plan = TreePlan.Read(SourceText.Read(file.Text, values), values);
        // half a tree would do half of what it should, so one mistake refuses all of it
        bool isWhole = file.Mistakes.Count == 0;
        return () => isWhole ? new BehaviourTree(plan) : null;
    }

    /// <summary>A tree that has not run. What was set on the local board is taken along.</summary>
    internal BehaviourTree Copy()
    {
        var copy = new BehaviourTree(plan) { Name = Name, Board = Board };
        copy.LocalBoard.TakeOver(LocalBoard);
        return copy;
    }

    internal void Bind(Blackboard board)
    {
        if (boundTo == board)
            return;
        boundTo = board;
        foreach (var parameter in bound)
            parameter.Bind(board);
    }

    internal TreeState Tick(TreeOwner owner) => root.Tick(owner);

    internal void Stop() => root.Stop();
}
