namespace Client;

// Ways to a point, to a cell and to a place in the formation.
public partial class QVAIController
{
    /// <summary>Walks to a point, whatever state it is in.</summary>
    public virtual void MoveToTarget(Vector3 position)
    {
        moveToTarget.StopPath(false);
        moveToTarget.StartNav(position);
    }

    /// <summary>Goes to a point and nothing else; the end of the way is reported by <see cref="OnMoveTargetEnd"/>.</summary>
    public virtual void ChangeMoveToTargetState(Vector3 position)
    {
        moveToTarget.StopPath(false);
        AIFSMMgr.ChangeState(E_AIFSMState.MoveTarget, null);
        MoveToTarget(position);
    }

    public virtual void MoveToTargetSetUp(int row, int column) =>
        MoveToTargetSetUp(QVCombatGridMgr.Instance.GetGridIndex(row, column), 0, 0);

    /// <summary>To its own place in a formation around a cell.</summary>
    public virtual void MoveToTargetSetUp(int gridIndex, int spacColum, int spacRow) => ChangeMoveToTargetState(
        QVCombatGridMgr.Instance.GetCombatSetUpCenterPosByIndex(setUpPos, gridIndex, spacColum, spacRow, true, true));

    /// <summary>Goes to a cell and does nothing else.</summary>
    public virtual void ChangeMoveToTargetStateByIndex(int holdIndex) =>
        ChangeMoveToTargetState(QVCombatGridMgr.Instance.GetWorldCenterPosByIndex(holdIndex));

    /// <summary>Whom it stays near in the state FollowTarget.</summary>
    /// <param name="speed">Kept for the scripts.</param>
    public virtual void SetFollowTargetInfo(SceneObject? target, float distance, float speed) =>
        (SharingBlackboard.followGO, SharingBlackboard.followDistance, SharingBlackboard.followSpeed) = (target, distance, speed);

    /// <summary>The way asked for by <see cref="ChangeMoveToTargetState"/> is over, whether or not the unit got there.</summary>
    public virtual void OnMoveTargetEnd(E_AIFSMState state) { }

    /// <summary>A place to go to while there is nobody to fight.</summary>
    public virtual Vector3 GetPatrolPoint() => GetRandomPatrolPoint();

    /// <summary>The same, drawn by chance; (0, 0, 0) for whoever does not wander.</summary>
    public virtual Vector3 GetRandomPatrolPoint() => Vector3.Zero;

    public void StopNav() => moveToTarget.OrNull()?.StopNav();

    /// <summary>In world units a second.</summary>
    public void SetMoveSpeed(float speed) => moveToTarget.speed = speed;

    /// <summary>It is on its way.</summary>
    public bool IsPathfinding() => moveToTarget.IsPathfinding();

    protected void UpdateHoldGrid()
    {
        if (QVCombatGridMgr.Instance.grid != null)
            holdGridIndex = QVCombatGridMgr.Instance.GetGridIndexByCenterPos(cacheTranform.Position);
    }

    void OnStartPath(bool isSerachPathFinish) => AIFSMMgr.CurUnitState?.OnStartPath(isSerachPathFinish);

    /// <summary>Whoever stops on the way has no claim to the cell it stands on.</summary>
    void OnStopPath(bool isFinishStop)
    {
        AIFSMMgr.CurUnitState?.OnStopPath(isFinishStop);
        if (!isFinishStop)
            QVCombatGridMgr.Instance.RemoveHoldPos(holdGridIndex, cacheTranform);
    }

    void OnFinishPath()
    {
        AIFSMMgr.CurUnitState?.OnFinishPath();
        onFinishPathCallback?.Invoke();
    }
}
