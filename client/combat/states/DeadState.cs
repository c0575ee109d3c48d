namespace Client;

public sealed class DeadState(QVAIFSMMgr fsmMgr) : AIFSMState(fsmMgr, E_AIFSMState.Dead)
{
    public override void OnEnter()
    {
        Body?.Fire(Motion.Dead);
        Me.rideAnimator.OrNull()?.Fire(Motion.Dead);
    }

    /// <summary>A way that was asked for before comes too late.</summary>
    public override void OnStartPath(bool isSerachPathFinish)
    {
        if (isSerachPathFinish)
            Me.StopNav();
    }
}
