namespace Client;

/// <summary>
/// Takes the first skill that is ready and goes to a free cell from which it reaches its target. Nobody strikes from a cell that
/// another holds, nor before it stands in the middle of its own.
/// </summary>
public sealed class ChaseState(QVAIFSMMgr fsmMgr) : AIFSMState(fsmMgr, E_AIFSMState.Chasing)
{
    const int UsualDistance = 3, OutOfTheWay = 2, NoCell = -1;
    const float InTheMiddle = 0.5f, SlowerThanRunning = 2;

    /// <summary>A way that has not come by then never will.</summary>
    const float WayComesWithin = 3;

    int m_chaseStopDistance;
    /// <summary>The cell that it has booked and walks to.</summary>
    int chaseStopTargetIndex = NoCell;
    /// <summary>Its way is there.</summary>
    bool m_isTrackTarget;
    bool m_arrivedTrackPos = true;
    /// <summary>It was busy when it set out and waits until that is over.</summary>
    bool m_isHit;
    /// <summary>It is near enough and only goes to the middle of its cell.</summary>
    bool m_isStartMoveCenter;
    Vector3 m_trackTargetPos = GameConst.preSpawnPos;
    float m_checkTrackPosInterval = 1;
    /// <summary>Seconds for which it still waits for a way.</summary>
    float wayComesIn;

    public override void OnEnter()
    {
        chaseStopTargetIndex = NoCell;
        if (!Board.IsHasTrackGo())
        {
            ChangeState(E_AIFSMState.SearchSetUpTarget);
            return;
        }
        int skillId = Me.SkillMgr.GetFirstFireSkillId();
        if (skillId > 0)
            Board.fireSkillId = skillId;
        if (skillId < 1 || Me.SkillMgr.GetSkillData(skillId) is not { } skill)
        {
            ChangeState(E_AIFSMState.Meditate);
            return;
        }
        m_chaseStopDistance = skill.atkDistance < 1 ? UsualDistance : skill.atkDistance;
        var grid = QVCombatGridMgr.Instance;
        if (IsChaseAttackRange() && (grid.IsMyHoldPos(Me.holdGridIndex, Me.cacheTranform) || grid.IsFreePos(Me.holdGridIndex)))
        {
            ChangeState(E_AIFSMState.Attacking);
            return;
        }
        m_isHit = IsBusy;
        if (!m_isHit)
            CheckTrackPos();
    }

    public override void OnUpdate()
    {
        base.OnUpdate();
        if (Me.AIFSMMgr.CurUnitState != this)
            return;
        if (m_isHit)
        {
            m_isHit = IsBusy;
            if (!m_isHit)
                CheckTrackPos();
        }
        else if (!m_isTrackTarget)
            WaitForWay();
        else if (!Board.IsHasTrackGo())
            Leave(E_AIFSMState.SearchSetUpTarget);
        else if (!m_isStartMoveCenter)
            GoOn();
        else if (m_arrivedTrackPos)
            TakeCell();
    }

    public override void OnStartPath(bool isSerachPathFinish)
    {
        if (!isSerachPathFinish)
            return;
        (m_isTrackTarget, m_arrivedTrackPos) = (true, false);
        SetMotion(Motion.Run, true);
    }

    public override void OnStopPath(bool isFinishStop)
    {
        SetMotion(Motion.Run, false);
        if (!isFinishStop)
            (m_isTrackTarget, wayComesIn) = (false, Chance.Range(1f, 2));
    }

    public override void OnFinishPath()
    {
        SetMotion(Motion.Run, false);
        m_arrivedTrackPos = true;
    }

    public override void OnLeave()
    {
        base.OnLeave();
        SetMotion(Motion.Run, false);
        m_isTrackTarget = m_arrivedTrackPos = m_isStartMoveCenter = m_isHit = false;
        m_trackTargetPos = GameConst.preSpawnPos;
    }

    bool IsChaseAttackRange() =>
        Board.IsHasTrackGo() && (chaseStopTargetIndex == Me.holdGridIndex || Board.IsArriedTrackDistance(m_chaseStopDistance));

    /// <summary>Books a free cell near the target and goes there.</summary>
    void CheckTrackPos()
    {
        if (!Board.trackGO.IsAlive() || Board.TrackAIController is not { } target)
        {
            ChangeState(E_AIFSMState.SearchSetUpTarget);
            return;
        }
        if (!BookCell(target, m_chaseStopDistance) && !(TakeFartherSkill() && BookCell(target, m_chaseStopDistance)))
        {
            // it waits near by, and tries its luck with somebody else
            BookCell(target, m_chaseStopDistance + OutOfTheWay);
            Board.trackGO = Me.FindAnyEnemy() ?? target.Object;
        }
        var point = QVCombatGridMgr.Instance.GetWorldCenterPosByIndex(chaseStopTargetIndex);
        if (point == m_trackTargetPos)
            return;
        m_isTrackTarget = false;
        Me.SetMoveSpeed(Board.runSpeed - SlowerThanRunning);
        GoTo(point);
    }

    /// <summary>False when all cells within the distance are taken.</summary>
    bool BookCell(QVAIController target, int distance)
    {
        chaseStopTargetIndex = QVCombatGridMgr.Instance.GetFreePos(
            Me.holdGridIndex, target.holdGridIndex, distance, Me.cacheTranform, target.cacheTranform, m_chaseStopDistance);
        return chaseStopTargetIndex != target.holdGridIndex;
    }

    bool TakeFartherSkill()
    {
        if (Me.SkillMgr.FindReadySkill(m_chaseStopDistance + 1) is not { } skill)
            return false;
        (Board.fireSkillId, m_chaseStopDistance) = (skill.skillId, skill.atkDistance);
        return true;
    }

    void GoTo(Vector3 point)
    {
        m_trackTargetPos = point;
        Me.MoveToTarget(point);
        wayComesIn = WayComesWithin;
    }

    void WaitForWay()
    {
        wayComesIn -= Clock.Delta;
        if (wayComesIn > 0)
            return;
        m_trackTargetPos = GameConst.preSpawnPos;
        if (m_isStartMoveCenter)
            TakeCell();
        else
            CheckTrackPos();
    }

    void GoOn()
    {
        var grid = QVCombatGridMgr.Instance;
        bool isInRange = IsChaseAttackRange();
        if (isInRange && grid.IsMyHoldPos(Me.holdGridIndex, Me.cacheTranform))
        {
            var middle = grid.GetWorldCenterPosByIndex(Me.holdGridIndex);
            if (Vector3.Distance(middle, Me.cacheTranform.Position) < InTheMiddle)
            {
                Leave(E_AIFSMState.Attacking);
                return;
            }
            GoTo(middle);
            (m_isStartMoveCenter, m_isTrackTarget) = (true, false);
        }
        else if (chaseStopTargetIndex == NoCell)
        {
            m_checkTrackPosInterval -= Clock.Delta;
            if (m_checkTrackPosInterval > 0)
                return;
            m_checkTrackPosInterval = Chance.Range(1f, 2);
            CheckTrackPos();
        }
        else if (!isInRange || m_arrivedTrackPos)
        {
            // the target has gone on, or somebody else holds the cell
            (chaseStopTargetIndex, m_arrivedTrackPos) = (NoCell, false);
        }
    }

    void TakeCell()
    {
        var grid = QVCombatGridMgr.Instance;
        int cell = Me.holdGridIndex;
        if (chaseStopTargetIndex != cell && grid.IsMyHoldPos(cell, Me.cacheTranform))
        {
            grid.RemoveHoldPos(chaseStopTargetIndex, Me.cacheTranform);
            grid.AddHoldPos(cell, Me.cacheTranform);
        }
        Leave(E_AIFSMState.Attacking);
    }

    void Leave(E_AIFSMState state)
    {
        m_isTrackTarget = false;
        ChangeState(state);
    }
}
