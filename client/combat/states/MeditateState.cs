namespace Client;

/// <summary>Stands idle until somebody sends it on: a skill that is ready, a breath that is caught, a hit.</summary>
public sealed class MeditateState(QVAIFSMMgr fsmMgr) : AIFSMState(fsmMgr, E_AIFSMState.Meditate)
{
    public override void OnEnter()
    {
        if (Me.Object.ActiveInScene)
            SetMotion(Motion.Idle, Me.unitType == E_UnitType.Monster ? 2 : 0);
    }

    public override void OnUpdate()
    {
        if (!isPause && !isStop)
            base.OnUpdate();
    }

    public override void RandomDelayChangeState(E_AIFSMState state, float range) => Arm(state, Chance.Range(1, range));
}
