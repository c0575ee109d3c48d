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

enum TreeState { Running, Success, Failure }

/// <summary>A line of a tree: a task, or a way to run the lines below it.</summary>
public abstract class TreeNode
{
    /// <summary>Goes on from where it stands, or begins. When the owner's run has changed meanwhile, the answer means nothing.</summary>
    internal abstract TreeState Tick(TreeOwner owner);

    /// <summary>Ends what runs here, deepest first.</summary>
    internal virtual void Stop() { }
}

/// <summary>Runs its lines one after the other, until one ends in a certain way.</summary>
/// <param name="last">For a sequence failure, for a selection success.</param>
sealed class TreeSteps(TreeNode[] steps, TreeState last) : TreeNode
{
    int at;

    internal override TreeState Tick(TreeOwner owner)
    {
        for (int run = owner.Run; at < steps.Length; at++)
        {
            var state = steps[at].Tick(owner);
            if (state == TreeState.Running || owner.Run != run)
                return TreeState.Running;
            if (state != last)
                continue;
            at = 0;
            return last;
        }
        at = 0;
        return last == TreeState.Failure ? TreeState.Success : TreeState.Failure;
    }

    internal override void Stop()
    {
        int running = at;
        at = 0;
        if (running < steps.Length)
            steps[running].Stop();
    }
}

/// <summary>Runs its lines a number of times, or (0) for ever; a failure ends it. Each round begins in a frame of its own, so none is endless.</summary>
sealed class TreeRepeat(TreeNode round, int times) : TreeNode
{
    int done;

    internal override TreeState Tick(TreeOwner owner)
    {
        int run = owner.Run;
        var state = round.Tick(owner);
        if (state == TreeState.Running || owner.Run != run || state == TreeState.Success && ++done != times)
            return TreeState.Running;
        done = 0;
        return state;
    }

    internal override void Stop()
    {
        done = 0;
        round.Stop();
    }
}

/// <summary>Turns success into failure, and the other way round.</summary>
sealed class TreeInvert(TreeNode steps) : TreeNode
{
    internal override TreeState Tick(TreeOwner owner) => steps.Tick(owner) switch
    {
        TreeState.Success => TreeState.Failure,
        TreeState.Failure => TreeState.Success,
        _ => TreeState.Running,
    };

    internal override void Stop() => steps.Stop();
}

/// <summary>
/// Holds a parameter of the unit's animator at a value while its lines run, and sets it back to 0 however they end: nobody
/// walks on the spot because his way was cut short.
/// </summary>
sealed class TreeAnimate(TreeNode steps, int parameter, float value) : TreeNode
{
    Animator? animator;
    bool isRunning;

    internal override TreeState Tick(TreeOwner owner)
    {
        isRunning = true;
        // a model may arrive, or be exchanged, while its unit is busy already
        if (!animator.IsAlive() || animator.Controller == null)
        {
            animator = Find(owner.Transform);
            animator?.Set(parameter, value);
        }
        int run = owner.Run;
        var state = steps.Tick(owner);
        if (state != TreeState.Running && owner.Run == run)
            SetBack();
        return state;
    }

    internal override void Stop()
    {
        steps.Stop();
        SetBack();
    }

    void SetBack()
    {
        if (isRunning)
            animator.OrNull()?.Set(parameter, 0f);
        (animator, isRunning) = (null, false);
    }

    /// <summary>The unit's own, or that of its model, which hangs right below it.</summary>
    static Animator? Find(Transform unit)
    {
        var animator = unit.Object.Get<Animator>();
        for (int i = 0; animator == null && i < unit.ChildCount; i++)
            animator = unit.Child(i).Object.Get<Animator>();
        return animator;
    }
}

/// <summary>How a task compares two numbers; equal means within a tolerance.</summary>
public enum Comparing { Equal, Greater, Less, GreaterOrEqual, LessOrEqual }

/// <summary>How a task says that it has ended.</summary>
public enum Finish { Failure, Success }

public static class TreeChoices
{
    public static bool Holds(this Comparing comparing, float a, float b, float tolerance) => comparing switch
    {
        Comparing.Greater => a > b,
        Comparing.Less => a < b,
        Comparing.GreaterOrEqual => a >= b,
        Comparing.LessOrEqual => a <= b,
        _ => MathF.Abs(a - b) <= tolerance,
    };
}

/// <summary>All trees of the running game: their part of the frame, and what they share.</summary>
public static class Trees
{
    static readonly HookRun Ticks = new(static _ => 0, static owner => ((TreeOwner)owner).Tick());
    static bool isStopped;

    public static bool AreStopped => isStopped;

    /// <summary>Trees reach these variables as "global.NAME".</summary>
    public static Blackboard Global { get; private set; } = new();

    /// <summary>Lets all trees go on that <see cref="StopAll"/> has held.</summary>
    public static void StartAll() => isStopped = false;

    /// <summary>Holds all trees where they are.</summary>
    public static void StopAll() => isStopped = true;

    internal static void Add(TreeOwner owner) => Ticks.Add(owner);

    internal static void Run()
    {
        if (!isStopped)
            Ticks.Run();
    }

    internal static void Reset()
    {
        Ticks.Clear();
        Global = new Blackboard();
        isStopped = false;
    }
}
