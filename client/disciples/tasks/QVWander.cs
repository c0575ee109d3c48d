namespace Client;

/// <summary>Walks on to some place ahead.</summary>
[InContent(Name = "QVAITree.QVWander")]
public sealed class QVWander : QVAStarMotion
{
    public float minWanderDistance = 20, maxWanderDistance = 20;

    /// <summary>How far it may turn away from where it was going.</summary>
    public float wanderRate = 2;

    public int targetRetries = 1;
    public Finish finishStatus = Finish.Success;

    public bool TrySetNextTarget()
    {
        var direction = cacheTransform.Forward;
        for (int i = 0; i < targetRetries; i++)
        {
            direction += Chance.InSphere() * wanderRate;
            if (IsValidPosition(cacheTransform.Position + direction.Unit() * Chance.Range(minWanderDistance, maxWanderDistance)))
                return true;
        }
        return false;
    }

    // the last stop has cleared the counters
    protected override void OnStart() { }

    protected override void OnTick()
    {
        if (!IsCanSearchPath || isStartSerachPath)
            return;
        if (HasArrived() && maxWaypoint < 1)
        {
            isStartSerachPath = true;
            TrySetNextTarget();
        }
        if (currentWaypoint < maxWaypoint)
            UpdateMove();
        else if (isSerachPathFinish)
            End(finishStatus == Finish.Success);
    }

    protected override void OnStop() => StopPath();
}
