namespace Client;

/// <summary>Strikes a pose that the model has: the one asked for by the name of its clip, or the first.</summary>
public sealed class CombatVictoryState(QVAIFSMMgr fsmMgr) : AIFSMState(fsmMgr, E_AIFSMState.CombatVictory)
{
    public override void OnEnter()
    {
        if (CanPose("shengli"))
            Me.animator!.Fire("rShengLi");
        else if (CanPose("idle_c"))
            Me.animator!.Fire("rIdlec");
    }

    public override void DelayChangeState(E_AIFSMState state, float delay) => Arm(state, delay);
}

/// <summary>The same for those who have lost.</summary>
public sealed class CombatFailureState(QVAIFSMMgr fsmMgr) : AIFSMState(fsmMgr, E_AIFSMState.CombatFailure)
{
    public override void OnEnter()
    {
        if (CanPose("shibai"))
            Me.animator!.Set("bShiBai", true);
        else if (CanPose("guibai"))
            Me.animator!.Set("bGuiBai", true);
        else if (CanPose("dead"))
            Me.animator!.Fire("rDead");
    }

    public override void DelayChangeState(E_AIFSMState state, float delay) => Arm(state, delay);

    public override void OnLeave()
    {
        base.OnLeave();
        Me.animator.OrNull()?.Set("bShiBai", false);
        Me.animator.OrNull()?.Set("bGuiBai", false);
    }
}
