namespace Client;

/// <summary>
/// Walks along ways that are searched for. Idle, searching, walking, arrived: a search that fails leads back to idle, and a
/// task that still runs then asks again. Its counters outlive a run, so whoever derives from it clears them at its start.
/// </summary>
public class QVAStarMotion : QVLocomotion
{
    const float ReachedWithin = 0.2f;

    /// <summary>For trees that are tried out: searches before the scene says that it has paths.</summary>
    public bool isDebug;

    public float nextWaypointDistance = 0.5f;

    static readonly object Yes = true, No = false;

    readonly Action<WalkPath> whenFound;
    PathSeeker seeker = null!;
    WalkPath? path, asked;
    bool hasMadeRoom;

    public QVAStarMotion() => whenFound = OnSearchPathComplete;

    /// <summary>The waypoint walked to; the first one is where the unit stood.</summary>
    public int currentWaypoint { get; private set; }

    /// <summary>How many the way has; 0 while there is nothing to walk.</summary>
    public int maxWaypoint { get; private set; }

    public bool isSerachPathFinish { get; private set; }

    public bool isStartSerachPath { get; private protected set; }

    public bool IsCanSearchPath => isDebug || AStarPathManager.Instance.IsInitPath;

    protected Transform cacheTransform { get; private set; } = null!;

    public override bool SetDestination(Vector3 destination)
    {
        if (!IsCanSearchPath)
            return false;
        isStartSerachPath = true;
        return IsValidPosition(destination);
    }

    /// <summary>Searches for a way there; false when that cannot even begin.</summary>
    public bool IsValidPosition(Vector3 position)
    {
        asked = seeker.StartPath(cacheTransform.Position, position);
        // told by the search itself and not by the seeker, which all tasks of the unit share: each failure counts once
        asked.Completed += whenFound;
        OnStartSearchPath(asked);
        return !asked.HasError;
    }

    public override void UpdateRotation(bool isUpdate) { }

    public override Vector3 Velocity() => Vector3.Zero;

    public override bool HasArrived() => path == null ? maxWaypoint < 1 : path.IsDone && currentWaypoint >= maxWaypoint;

    public override bool HasPath() => seeker.Current is { State: PathState.NotCalculated };

    /// <summary>Back to idle from wherever it is, also when the scene of the way has gone.</summary>
    public override void StopPath()
    {
        if (asked != null && seeker.Current == asked)
            seeker.Cancel();
        asked = null;
        Init();
        LetGo();
    }

    public WalkPath? GetCurrentPath() => path;

    public Vector3 GetPositionByWaypoint(int index) =>
        path != null && (uint)index < (uint)path.Points.Count ? path.Points[index] : Vector3.Zero;

    public void Init()
    {
        (currentWaypoint, maxWaypoint) = (0, 0);
        isSerachPathFinish = isStartSerachPath = false;
    }

    /// <summary>What content has set holds for the first walk only.</summary>
    protected void OnReset()
    {
        (speed, angularSpeed, arriveDistance) = (3, 120, 1);
        (currentWaypoint, maxWaypoint, isSerachPathFinish) = (0, 0, false);
    }

    protected override string? OnInit()
    {
        OnAwake();
        return null;
    }

    protected void OnAwake()
    {
        cacheTransform = Agent.Transform;
        seeker = Agent.Object.GetOrAdd<PathSeeker>();
        seeker.EndPointMask = GameConst.GroundLayer | Layers.Mask("TerrainObj");
        Agent.Object.GetOrAdd<PathSmoother>();
    }

    protected override void OnStart() => Init();

    protected virtual void OnSearchPathSuccess(int curWayPoint, List<Vector3> vectorPath) { }

    protected virtual void UpdateCurrentPoint(int curPoint) { }

    protected void OnStartSearchPath(WalkPath path) => currentWaypoint = 0;

    protected void OnSearchPathComplete(WalkPath found)
    {
        if (found != asked)
            return;
        isStartSerachPath = false;
        isSerachPathFinish = !found.HasError;
        if (found.HasError)
        {
            LogUtil.LogWarning($"Find a invalid path:{found.ErrorText}  {cacheTransform}  isRunning:{IsRunning}  isActive:{Agent.Object.ActiveInScene}  {Agent}");
        }
        else
        {
            LetGo();
            path = found;
            (currentWaypoint, maxWaypoint, hasMadeRoom) = (0, found.Points.Count, false);
            OnSearchPathSuccess(0, found.Points);
        }
        // disciples count failures; whoever only strolls does not listen
        if (Agent.Object.ActiveInScene)
            Agent.Object.Send("OnFindAITargetPathError", found.HasError ? Yes : No);
    }

    /// <summary>One step on the way, once a frame.</summary>
    protected void UpdateMove()
    {
        currentWaypoint = Math.Max(currentWaypoint, 1);
        if (currentWaypoint >= maxWaypoint)
            return;
        nextWaypointDistance = ReachedWithin;
        float left = PathWalk.GoForward(cacheTransform, GetPositionByWaypoint(currentWaypoint), speed, angularSpeed, out bool isAside);
        if (Passers.IsTaken(cacheTransform, cacheTransform.Position, GetPositionByWaypoint(maxWaypoint - 1)))
            currentWaypoint = maxWaypoint;
        else if (left < nextWaypointDistance || isAside && left < Passers.Room && SeesNext())
            currentWaypoint++;
        if (currentWaypoint == maxWaypoint && !hasMadeRoom && Passers.StepAside(cacheTransform) is { } aside)
        {
            path!.Points.Add(aside);
            (hasMadeRoom, maxWaypoint) = (true, maxWaypoint + 1);
        }
        UpdateCurrentPoint(currentWaypoint);
    }

    void LetGo()
    {
        if (path == null)
            return;
        path.Points.Clear();
        seeker.Return(path);
        path = null;
    }

    bool SeesNext() => currentWaypoint + 1 < maxWaypoint
        && PathSystem.Active?.Graph?.IsOpenBetween(cacheTransform.Position, GetPositionByWaypoint(currentWaypoint + 1)) == true;
}
