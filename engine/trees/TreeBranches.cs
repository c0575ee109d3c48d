namespace Engine;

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
