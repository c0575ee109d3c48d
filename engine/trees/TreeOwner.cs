namespace Engine;

/// <summary>
/// Runs a unit's tree, one at a time. What people get wrong: a tree that was just loaded is shared by all units until it is
/// started or <see cref="CacheCurBehaviour"/> is called, and either puts a copy in its place, so ask for <see cref="Tree"/> again.
/// While the owner is switched off its tree stands still.
/// </summary>
[InContent]
public sealed class TreeOwner : Component
{
    readonly Dictionary<string, BehaviourTree> copies = [];
    BehaviourTree? tree;
    double began;
    bool isTicking;

    /// <summary>Another tree in its place stops the one that runs.</summary>
    public BehaviourTree? Tree
    {
        get => tree;
        set
        {
            if (tree == value)
                return;
            StopTree();
            tree = value;
        }
    }

    /// <summary>Stands in for the boards of its trees.</summary>
    public Blackboard? Board { get; set; }

    public bool StartOnEnable { get; set; }

    public bool IsRunning { get; private set; }

    /// <summary>Seconds since the tree was started; 0 while none runs.</summary>
    public float Elapsed => IsRunning ? (float)(Clock.ExactNow - began) : 0;

    /// <summary>Another number after each start and stop: a task may have ended the run that its callers are still in.</summary>
    internal int Run { get; private set; }

    /// <summary>Begins with the first step, in the next phase of trees. A tree that runs starts over.</summary>
    public void StartTree()
    {
        StopTree();
        if (tree.OrNull() == null || IsDestroyed)
            return;
        TakeOwnCopy();
        tree!.Bind(Board ?? tree.Board ?? tree.LocalBoard);
        (IsRunning, began) = (true, Clock.ExactNow);
        Run++;
    }

    /// <summary>Stays stopped until somebody starts it.</summary>
    public void StopTree()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        Run++;
        tree!.Stop();
    }

    /// <summary>Runs the first step at once, unless a step of this owner is what asks for it.</summary>
    public void StartAndTick()
    {
        StartTree();
        if (!isTicking)
            Tick();
    }

    /// <summary>This owner's copy of a tree, when it has one.</summary>
    /// <param name="asset">The name of the asset.</param>
    public bool TryGetCacheBehaviour(string asset, out BehaviourTree? tree) => copies.TryGetValue(asset, out tree);

    /// <summary>Puts a copy in the place of the tree and keeps it, unless there is one of that name.</summary>
    public void CacheCurBehaviour()
    {
        if (tree.OrNull() != null && !copies.ContainsKey(tree!.Name))
            TakeOwnCopy();
    }

    internal void Tick()
    {
        if (!IsRunning)
            return;
        int run = Run;
        isTicking = true;
        try
        {
            if (tree!.Tick(this) != TreeState.Running && Run == run)
                StopTree();
        }
        catch (Exception error)
        {
            EngineLog.Failure($"The tree \"{tree?.Name}\" failed and stops", error, this);
            if (Run == run)
                StopTree();
        }
        isTicking = false;
    }

    protected override void OnEnabled()
    {
        Trees.Add(this);
        if (StartOnEnable && !IsRunning)
            StartTree();
    }

    protected override void OnDestroyed()
    {
        StopTree();
        foreach (var copy in copies.Values)
            copy.DestroyNow();
    }

    void TakeOwnCopy()
    {
        if (!copies.TryGetValue(tree!.Name, out var own))
            copies[tree.Name] = own = tree.Copy();
        else if (own != tree)
            own.LocalBoard.TakeOver(tree.LocalBoard);
        tree = own;
    }
}
