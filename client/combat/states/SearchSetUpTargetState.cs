namespace Client;

/// <summary>Picks an enemy from the line-up: the one who stands at its own place, or whoever is next to it there.</summary>
public sealed class SearchSetUpTargetState(QVAIFSMMgr fsmMgr) : AIFSMState(fsmMgr, E_AIFSMState.SearchSetUpTarget)
{
    const float SoonAgain = 1, WaitWhenSoon = 1.5f, TryAgainAfter = 0.2f;

    bool m_startIntervalSearch;
    float m_searchInterval = 0.5f;

    /// <summary>Real time of the last entry; 0 when it found its target there.</summary>
    float m_preSearchTime;

    public override void OnEnter()
    {
        if (m_preSearchTime != 0 && Clock.Real - m_preSearchTime <= SoonAgain)
            m_searchInterval = WaitWhenSoon;
        m_preSearchTime = Clock.Real;
        m_startIntervalSearch = true;
    }

    public override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_startIntervalSearch)
            return;
        m_searchInterval -= Clock.Delta;
        if (m_searchInterval > 0)
            return;
        m_startIntervalSearch = false;
        if (Board.IsHasTrackGo())
        {
            m_preSearchTime = 0;
            ChangeState(E_AIFSMState.Chasing);
            return;
        }
        StartSearchTarget();
    }

    public override void OnLeave()
    {
        base.OnLeave();
        (m_startIntervalSearch, m_searchInterval) = (false, 0);
    }

    void StartSearchTarget()
    {
        if (FindTarget() is not { } target)
        {
            LogUtil.Log($"查找不到任何敌人:{Me.cacheTranform}   {Me.setUpPos}");
            ChangeState(E_AIFSMState.Meditate);
            return;
        }
        if (target.go.OrNull()?.Get<QVAIController>() is { AIFSMMgr.CurFSMState: not E_AIFSMState.Dead })
        {
            Board.trackGO = target.go;
            ChangeState(E_AIFSMState.Chasing);
            return;
        }
        if (Me.unitType == E_UnitType.Monster && target.go.IsAlive())
            ChangeState(E_AIFSMState.Patrolling);
        else
            (m_startIntervalSearch, m_searchInterval) = (true, TryAgainAfter);
    }

    UnitSetUpData? FindTarget() => Me.unitType switch
    {
        E_UnitType.Player => QVCombatMgr.Instance.GetSeqSetUpData(Me.isPVP ? E_TeamUnitType.Robot : E_TeamUnitType.Monster, Me.setUpPos),
        E_UnitType.Monster or E_UnitType.Robot => QVCombatMgr.Instance.GetSeqSetUpData(E_TeamUnitType.Player, Me.setUpPos),
        _ => Me.GetFirstFireSkillSetpData(),
    };
}
