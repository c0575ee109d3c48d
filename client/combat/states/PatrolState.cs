namespace Client;

/// <summary>Walks about near the cell where the unit appeared, with a rest after each way.</summary>
public sealed class PatrolState(QVAIFSMMgr fsmMgr) : AIFSMState(fsmMgr, E_AIFSMState.Patrolling)
{
    const float m_minDuration = 3, m_maxDuration = 8;

    float m_durationTime;
    bool m_isFinishPatrol;

    public override void OnEnter()
    {
        Me.SetMoveSpeed(Board.walkSpeed);
        StartPatrol();
    }

    public override void OnUpdate()
    {
        if (!m_isFinishPatrol)
            return;
        m_durationTime -= Clock.Delta;
        if (m_durationTime <= 0)
            StartPatrol();
    }

    public override void OnStartPath(bool isSerachPathFinish)
    {
        SetMotion(Motion.Walk, true);
        m_isFinishPatrol = false;
    }

    public override void OnStopPath(bool isFinishStop) => SetMotion(Motion.Walk, false);

    public override void OnFinishPath()
    {
        SetMotion(Motion.Walk, false);
        m_isFinishPatrol = true;
    }

    public override void OnLeave()
    {
        SetMotion(Motion.Walk, false);
        base.OnLeave();
    }

    /// <summary>Draws how long it rests at the end of its way.</summary>
    public void RefreshDurationTime() => m_durationTime = Chance.Range(m_minDuration, m_maxDuration);

    void StartPatrol()
    {
        m_isFinishPatrol = false;
        RefreshDurationTime();
        Me.MoveToTarget(Me.GetPatrolPoint());
    }
}
