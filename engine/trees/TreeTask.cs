namespace Engine;

/// <summary>
/// What a tree can do, written by the game and named by content. An agent is the unit's transform or one of its components.
/// Its public fields are set by content; a <see cref="Param{T}"/> may be bound to a variable.
/// </summary>
public abstract class TreeTask<TAgent> : TreeNode where TAgent : EngineObject
{
    bool isReady;

    /// <summary>Set before anything of the task runs, and the same for its whole life.</summary>
    protected TAgent Agent { get; private set; } = null!;

    protected TreeOwner Owner { get; private set; } = null!;

    /// <summary>Once, before the first run. A text says why the task cannot work here; it then fails.</summary>
    protected virtual string? OnInit() => null;

    private protected bool GetReady(TreeOwner owner)
    {
        if (isReady)
            return true;
        Owner = owner;
        var agent = typeof(TAgent) == typeof(Transform) ? owner.Transform as TAgent : owner.Object.Get<TAgent>();
        if (agent != null)
            Agent = agent;
        string? refusal = agent == null ? $"there is no {typeof(TAgent).Name} on the object" : OnInit();
        if (refusal != null)
            EngineLog.Error($"{ContentTypes.NameOf(GetType())} of \"{owner.Tree?.Name}\": {refusal}", owner);
        return isReady = refusal == null;
    }
}

/// <summary>
/// Takes one or more frames and ends itself. What people get wrong: <see cref="End"/> does not leave the method that calls it,
/// and once it was called the tree may have been stopped or another one started.
/// </summary>
public abstract class ActionTask<TAgent> : TreeTask<TAgent> where TAgent : EngineObject
{
    TreeState state;
    double began;
    bool isPaused;

    protected bool IsRunning { get; private set; }

    /// <summary>Seconds since it was started.</summary>
    protected float Elapsed => (float)(Clock.ExactNow - began);

    protected virtual void OnStart() { }

    /// <summary>In each frame, in that of the start too unless that has ended it.</summary>
    protected virtual void OnTick() { }

    /// <summary>It has ended itself, or was stopped.</summary>
    protected virtual void OnStop() { }

    protected virtual void OnPause() { }

    /// <summary>Does nothing when the task does not run.</summary>
    protected void End(bool success)
    {
        if (!IsRunning)
            return;
        state = success ? TreeState.Success : TreeState.Failure;
        IsRunning = false;
        OnStop();
    }

    /// <summary>Leaves out the rest of this frame. The task goes on running.</summary>
    protected void Pause()
    {
        if (!IsRunning)
            return;
        isPaused = true;
        OnPause();
    }

    internal sealed override TreeState Tick(TreeOwner owner)
    {
        isPaused = false;
        if (!IsRunning)
        {
            if (!GetReady(owner))
                return TreeState.Failure;
            (IsRunning, state, began) = (true, TreeState.Running, Clock.ExactNow);
            OnStart();
        }
        if (IsRunning && !isPaused)
            OnTick();
        return state;
    }

    internal sealed override void Stop()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        OnStop();
    }
}

/// <summary>Answers yes or no whenever the tree asks.</summary>
public abstract class ConditionTask<TAgent> : TreeTask<TAgent> where TAgent : EngineObject
{
    protected abstract bool OnCheck();

    internal sealed override TreeState Tick(TreeOwner owner) => GetReady(owner) && OnCheck() ? TreeState.Success : TreeState.Failure;
}
