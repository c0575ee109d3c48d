namespace Client;

/// <summary>Picks the nearest enemy in the scene. Scripts send units here.</summary>
public sealed class SearchTargetState(QVAIFSMMgr fsmMgr) : AIFSMState(fsmMgr, E_AIFSMState.SearchTarget)
{
    const float Sight = 100, TryAgainAfter = 1;

    bool m_startIntervalSearch;
    float m_searchInterval;

    public override void OnEnter()
    {
        if (Board.IsHasTrackGo())
            ChangeState(E_AIFSMState.Chasing);
        else
            StartSearchTarget();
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
        StartSearchTarget();
    }

    public override void OnLeave()
    {
        base.OnLeave();
        (m_startIntervalSearch, m_searchInterval) = (false, 0);
    }

    void StartSearchTarget()
    {
        string? tag = Me.unitType switch
        {
            E_UnitType.Player => Me.isPVP ? GameConst.RobotTag : GameConst.EnemyTag,
            E_UnitType.Monster or E_UnitType.Robot => GameConst.CombatPlayerTag,
            _ => null,
        };
        if (tag == null || World.AllTagged(tag) is not { Count: > 0 } enemies)
        {
            LogUtil.Log($"搜索状态进入，搜索不到任意角色:{Me.cacheTranform}   {Me.unitType}");
            ChangeState(E_AIFSMState.Meditate);
            return;
        }
        var place = Me.cacheTranform.Position;
        var nearest = enemies.MinBy(enemy => Vector3.Distance(enemy.Transform.Position, place))!;
        if (Vector3.Distance(nearest.Transform.Position, place) >= Sight)
            return;
        if (nearest.Get<QVAIController>() is { AIFSMMgr.CurFSMState: not E_AIFSMState.Dead })
        {
            Board.trackGO = nearest;
            ChangeState(E_AIFSMState.Chasing);
        }
        else if (Me.unitType == E_UnitType.Monster)
            ChangeState(E_AIFSMState.Patrolling);
        else
            (m_startIntervalSearch, m_searchInterval) = (true, TryAgainAfter);
    }
}
