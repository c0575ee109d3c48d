namespace Client;

/// <summary>Walks to a place and ends there. The rest of the way stands on the blackboard meanwhile.</summary>
[InContent(Name = "QVAITree.QVMoveToTargetPos")]
public sealed class QVMoveToTargetPos : QVAStarMotion
{
    public Param<Vector3> targetPos = new();
    public Param<int> targetCurrentPoint = new();
    public Param<List<Vector3>> targetVectorPath = new();
    public Finish finishStatus = Finish.Success;

    public bool TrySetTarget()
    {
        SetDestination(targetPos.Value);
        return true;
    }

    protected override void OnTick()
    {
        if (!IsCanSearchPath || isStartSerachPath)
            return;
        if (HasArrived() && maxWaypoint < 1)
            TrySetTarget();
        if (currentWaypoint < maxWaypoint)
        {
            UpdateMove();
        }
        else if (isSerachPathFinish)
        {
            OnReset();
            End(finishStatus == Finish.Success);
        }
    }

    protected override void OnStop()
    {
        StopPath();
        targetCurrentPoint.Value = 0;
        targetVectorPath.Value?.Clear();
    }

    protected override void OnSearchPathSuccess(int curWayPoint, List<Vector3> vectorPath)
    {
        targetCurrentPoint.Value = 0;
        targetVectorPath.Value = vectorPath;
    }

    protected override void UpdateCurrentPoint(int curPoint) => targetCurrentPoint.Value = curPoint;
}
