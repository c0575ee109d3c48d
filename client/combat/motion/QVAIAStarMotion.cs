namespace Client;

/// <summary>
/// Searches ways over the ground of the scene and walks them, waypoint by waypoint. What people get wrong: the way comes in a
/// later frame, if at all; a search that fails ends in <see cref="OnStopPath"/>, like a way that is stopped.
/// </summary>
[LuaBound]
public abstract class QVAIAStarMotion : QVAILocomotion
{
    /// <summary>How near to a waypoint counts as there.</summary>
    const float nextWaypointDistance = 0.1f;

    /// <summary>So near to the end of its way it goes straight there: the place is its own, however many stand around it.</summary>
    const float straightFrom = 3;

    /// <summary>The way being followed.</summary>
    public WalkPath? path;
    /// <summary>The one that it goes to now, from 0.</summary>
    public int currentWaypoint;
    /// <summary>How many waypoints the way has; 0 while none is followed.</summary>
    public int maxWaypoint;
    /// <summary>In degrees: where <see cref="UpdateRotation"/> turned the unit.</summary>
    public float targetAngle;
    /// <summary>Searches even while the scene's ground is not there yet.</summary>
    public bool isDebug;
    /// <summary>What moves: the unit itself, or what it rides on.</summary>
    public Transform? cacheTransform;
    public E_ObjectType objectType;

    protected bool isSerachPathFinish, isReqSearchPath;

    /// <summary>A search took the place of another; until it ends no third one does.</summary>
    protected bool isWaitSearchResult;

    PathSeeker? m_seeker;

    [LuaHidden] public event StartPathDelegate? OnStartPath;
    [LuaHidden] public event StopPathDelegate? OnStopPath;
    [LuaHidden] public event FinishPathDelegate? OnFinishPath;

    /// <summary>What searches its ways.</summary>
    public PathSeeker AISeeker => m_seeker.OrNull() ?? SetUpSeeker();

    /// <summary>The ground of the scene is there to search.</summary>
    public bool IsCanSearchPath => isDebug || AStarPathManager.Instance is { IsInitPath: true, IsReqLoadData: false };

    /// <summary>False when there is nowhere to search. That is told as a failed search too, once, in a later frame.</summary>
    public override bool SetDestination(Vector3 destination)
    {
        if (!IsCanSearchPath)
            return false;
        isReqSearchPath = true;
        return !AISeeker.StartPath(Transform.Position, destination).HasError;
    }

    /// <summary>In the world; (0, 0, 0) when the way has no such point.</summary>
    /// <param name="i">From 0.</param>
    public Vector3 GetPositionByWaypoint(int i)
    {
        if (path == null)
            return Vector3.Zero;
        if ((uint)i < (uint)path.Points.Count)
            return path.Points[i];
        EngineLog.Warning($"GetPositionByWaypoint:获取的寻路信息不存在:{i}   {path.Points.Count}");
        return Vector3.Zero;
    }

    /// <summary>Faces a point at once.</summary>
    public override void UpdateRotation(Vector3 targetPos)
    {
        var unit = Moved;
        var way = targetPos - unit.Position;
        if (way.X == 0 && way.Z == 0)
            return;
        targetAngle = MathF.Atan2(way.X, way.Z) * (180 / MathF.PI);
        unit.Euler = unit.Euler with { Y = targetAngle };
    }

    public override Vector3 Velocity() => Vector3.Zero;

    public override bool HasArrived() => path == null ? maxWaypoint < 1 : path.IsDone && currentWaypoint >= maxWaypoint;

    public override bool HasPath() => AISeeker.Current is { HasError: false, IsDone: false };

    /// <summary>Ends the way that is being followed. A search goes on.</summary>
    public override void StopPath(bool isFinishStop)
    {
        if (path == null || !IsCanSearchPath || maxWaypoint < 1)
            return;
        Stop(isFinishStop);
    }

    public override void FinishPath()
    {
        StopPath(true);
        OnFinishPath?.Invoke();
    }

    /// <summary>The usual speed, and no way.</summary>
    public void OnReset()
    {
        (speed, angularSpeed, arriveDistance) = (1.5f, 120, 1);
        (currentWaypoint, maxWaypoint, isSerachPathFinish) = (0, 0, false);
    }

    /// <summary>Nothing before the first way.</summary>
    public WalkPath? GetCurrentPath() => path;

    /// <summary>False where nobody could even begin to look for a way.</summary>
    public bool IsValidPosition(Vector3 position)
    {
        // apart from the unit's own search, which goes on
        var trial = new WalkPath(Transform.Position, position);
        PathSystem.Active?.Search(trial);
        return PathSystem.Active != null && !trial.HasError;
    }

    protected override void OnCreated()
    {
        cacheTransform = Transform;
        SetUpSeeker();
    }

    protected void Stop(bool isFinishStop)
    {
        isSerachPathFinish = isReqSearchPath = isWaitSearchResult = false;
        currentWaypoint = maxWaypoint = 0;
        AISeeker.Cancel();
        OnStopPath?.Invoke(isFinishStop);
    }

    protected virtual void OnCancelPathComplete(WalkPath path) { }

    protected void UpdateMove()
    {
        // the first point is where the way began
        currentWaypoint = Math.Max(currentWaypoint, 1);
        if (currentWaypoint < maxWaypoint)
        {
            // on the way, what is nearer than the next step is reached, or each point would cost a part of that step
            float near = currentWaypoint < maxWaypoint - 1 ? MathF.Max(nextWaypointDistance, speed * Clock.Delta) : nextWaypointDistance;
            var point = GetPositionByWaypoint(currentWaypoint);
            var aim = GoRound(point);
            // who goes round somebody may pass a point at a distance
            if (PathWalk.GoStraight(Moved, aim, speed, angularSpeed) > (aim == point ? near : Passers.Room))
                return;
            currentWaypoint++;
        }
        if (currentWaypoint >= maxWaypoint)
            FinishPath();
    }

    /// <summary>Where it heads for on its way to a point, so as not to run into others.</summary>
    Vector3 GoRound(Vector3 point)
    {
        var place = Moved.Position;
        var way = (point - place) with { Y = 0 };
        if (Moved != Transform || way == Vector3.Zero || Vector3.Distance(place, GetPositionByWaypoint(maxWaypoint - 1)) < straightFrom)
            return point;
        var ahead = Vector3.Normalize(way);
        var round = Passers.GoRound(Transform, place, ahead);
        return round == ahead ? point : (place + round * way.Length()) with { Y = point.Y };
    }

    Transform Moved => cacheTransform.OrNull() ?? (cacheTransform = Transform);

    PathSeeker SetUpSeeker()
    {
        m_seeker = Object.GetOrAdd<PathSeeker>();
        m_seeker.EndPointMask = GameConst.MapGridLayer | Layers.Mask("Ground") | GameConst.TerrainObjectLayer;
        m_seeker.BeforeSearch += OnStartSearchPath;
        m_seeker.PathCompleted += OnSearchPathComplete;
        Object.GetOrAdd<PathSmoother>();
        return m_seeker;
    }

    void OnStartSearchPath(WalkPath found) => currentWaypoint = 0;

    void OnSearchPathComplete(WalkPath found)
    {
        if (!isReqSearchPath)
            return;
        isWaitSearchResult = false;
        // a fight whose ground could not be loaded must end too
        bool isWithoutGround = PathSystem.Active is not { HasGraph: true };
        if (isWithoutGround)
            found.Points.AddRange([found.From, found.To]);
        if (found.HasError && !isWithoutGround)
        {
            isSerachPathFinish = isReqSearchPath = false;
            OnStopPath?.Invoke(false);
            OnCancelPathComplete(found);
            return;
        }
        (path, currentWaypoint, maxWaypoint, isSerachPathFinish) = (found, 0, found.Points.Count, true);
        if (maxWaypoint > 1)
            UpdateRotation(found.Points[1]);
        OnStartPath?.Invoke(true);
    }
}
