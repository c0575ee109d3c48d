namespace Client;

/// <summary>Walks a unit to a point of the scene.</summary>
[InContent, LuaBound]
public sealed class MoveToTargetPos : QVAIAStarMotion
{
    /// <summary>Where it was last sent.</summary>
    public Vector3 targetPos;

    /// <summary>
    /// Looks for a way and follows it. One that is being followed ends at once; a search under way is replaced, and then no
    /// further call counts until it has ended, or somebody whose goal moves would never set off.
    /// </summary>
    public void StartNav(Vector3 targetPos)
    {
        if (isWaitSearchResult)
            return;
        this.targetPos = targetPos;
        if (HasPath() || maxWaypoint > 0)
        {
            isWaitSearchResult = true;
            StopPath(false);
        }
        if (HasArrived() && maxWaypoint < 1)
            SetDestination(targetPos);
    }

    /// <summary>Stops the unit where it is. A search is dropped too, or it would set off later in whatever pose it has by then.</summary>
    public void StopNav()
    {
        if (isReqSearchPath)
            Stop(false);
    }

    /// <summary>It follows a way.</summary>
    public bool IsPathfinding() => maxWaypoint >= 1 && isReqSearchPath;

    public override void MonoUpdate()
    {
        if (isSerachPathFinish && IsCanSearchPath)
            UpdateMove();
    }
}
