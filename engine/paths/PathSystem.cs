namespace Engine;

/// <summary>Holds the ground of a scene on which units find their way, and answers their searches one by one.</summary>
[InContent]
public sealed class PathSystem : Component
{
    /// <summary>
    /// Once searches have walked through so many cells, the rest waits for the next frame. It is a millisecond's work; with less,
    /// people would stand about before each long way.
    /// </summary>
    const int StepsPerFrame = 1_500;

    const float Above = 10;

    static readonly Queue<WalkPath> Waiting = [];
    static PathSystem? active;
    static WalkPath? begun;

    public static PathSystem? Active { get => active.OrNull(); set => active = value; }

    public GridGraph? Graph { get; private set; }

    /// <summary>Whether there is ground to walk on.</summary>
    public bool HasGraph => Graph != null;

    /// <summary>Takes the place of what was there before. Bytes that are no map leave no ground.</summary>
    public void Load(byte[] data)
    {
        Graph = null;
        try
        {
            if (data.Length > 0)
                Graph = new GridGraph(PathMap.Read(data));
        }
        catch (InvalidDataException error)
        {
            EngineLog.Error($"The ground for paths cannot be read: {error.Message}", this);
        }
    }

    /// <summary>Looks again at what stands in a region.</summary>
    public void Rescan(Bounds region)
    {
        foreach (var obstacle in DynamicObstacle.All)
        {
            if (obstacle.Closed?.Meets(region) == true || obstacle.Object.Get<Collider>()?.WorldBounds.Meets(region) == true)
                obstacle.UpdateNow();
        }
    }

    /// <summary>The answer comes in a later frame, through <see cref="WalkPath.Completed"/>.</summary>
    public void Search(WalkPath path) => Ask(path);

    internal static void Ask(WalkPath path)
    {
        if (Active is not { HasGraph: true })
            path.Fail("There is no ground to walk on.");
        Waiting.Enqueue(path);
    }

    /// <summary>
    /// Part of a frame's arrivals. Always in the order of asking, so that runs can be repeated. A search across the whole school goes on
    /// in the next frame.
    /// </summary>
    internal static void Step()
    {
        long most = (Active?.Graph?.Steps ?? 0) + StepsPerFrame;
        for (int count = Waiting.Count + (begun == null ? 0 : 1); count > 0 && !(Active?.Graph?.Steps >= most); count--)
        {
            bool isNew = begun == null;
            var path = begun ?? Waiting.Dequeue();
            begun = null;
            if (path.Seeker != null && (!path.Seeker.IsAlive() || path.Seeker.Current != path))
                continue;
            if (isNew)
                path.Seeker?.Announce(path);
            if (path.State == PathState.NotCalculated && !Find(path, isNew, most))
            {
                begun = path;
                return;
            }
            path.Deliver();
            path.Seeker?.Deliver(path);
        }
    }

    internal static void Reset()
    {
        active = null;
        begun = null;
        Waiting.Clear();
    }

    protected override void OnEnabled() => active = this;

    /// <summary>False when the search has to go on later.</summary>
    static bool Find(WalkPath path, bool isNew, long most)
    {
        var graph = Active?.Graph;
        // where something has been built meanwhile it begins anew, and then goes to its end
        bool goesOn = !isNew && graph?.IsSearching == true;
        if (graph == null || !goesOn && !graph.Begin(path.From, DynamicObstacle.Outside(path.To)))
        {
            path.Fail($"Nobody can walk from {path.From} to {path.To}.");
            return true;
        }
        if (graph.GoOn(isNew || goesOn ? most : long.MaxValue) is not { } cells)
            return false;
        if (path.Seeker?.Object.Get<PathSmoother>() != null)
            PathSmoother.Straighten(graph, cells, path.Points);
        else
            path.Points.AddRange(cells.Select(graph.PlaceOf));
        SetEnds(path, graph, cells, path.Points);
        path.Finish(graph.IsPartial);
        return true;
    }

    /// <summary>The way begins exactly where the unit stands, and ends exactly at the goal when one can stand there.</summary>
    static void SetEnds(WalkPath path, GridGraph graph, List<int> cells, List<Vector3> points)
    {
        int mask = path.Seeker?.EndPointMask ?? 0;
        if (points.Count == 1 && path.From != path.To)
            points.Add(points[0]);
        if (graph.CellAt(path.To) == cells[^1])
            points[^1] = OnGround(path.To with { Y = points[^1].Y }, mask);
        points[0] = OnGround(path.From, mask);
    }

    static Vector3 OnGround(Vector3 place, int mask) =>
        mask != 0 && Physics.Ray(place + new Vector3(0, Above, 0), -Vector3.UnitY, Above * 3, mask, out var hit) ? hit.Point : place;
}
