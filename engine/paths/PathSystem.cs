using Engine.Lua;

namespace Engine;

// Who wants a way asks a seeker; the system searches for all of them in turn, and what comes back is smoothed.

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

/// <summary>
/// Asks for ways on behalf of a unit. Several listeners may share it, and each of them hears of every search. A new search
/// replaces one that is still under way. With a <see cref="PathSmoother"/> on the object the ways are straight where they can be.
/// </summary>
[InContent, LuaBound]
public sealed class PathSeeker : Component
{
    /// <summary>Layers on whose ground start and end are set.</summary>
    public int EndPointMask;

    /// <summary>Enough for most ways across a school.</summary>
    const int UsualPoints = 128;

    WalkPath? spare;

    /// <summary>The last one that was asked for and not cancelled.</summary>
    public WalkPath? Current { get; private set; }

    /// <summary>Told when the search begins and when it has ended, found or not, both in a later frame.</summary>
    [LuaHidden]
    public event Action<WalkPath>? BeforeSearch, PathCompleted;

    /// <summary>The path reports an error at once when it cannot even be searched for.</summary>
    public WalkPath StartPath(Vector3 from, Vector3 to)
    {
        var path = spare ?? new WalkPath(from, to) { Seeker = this, Points = new(UsualPoints) };
        if (path == spare)
            path.Renew(from, to);
        (Current, spare) = (path, null);
        PathSystem.Ask(path);
        return path;
    }

    /// <summary>Gives back a path that nobody needs any more. The next search uses it, so that people who walk all day leave nothing behind.</summary>
    [LuaHidden]
    public void Return(WalkPath path)
    {
        if (path.IsDone && path.Seeker == this && path != Current)
            spare = path;
    }

    /// <summary>Drops the search that is under way; nobody hears of it.</summary>
    public void Cancel() => Current = null;

    internal void Announce(WalkPath path) => Tell(BeforeSearch, path);

    internal void Deliver(WalkPath path) => Tell(PathCompleted, path);

    static void Tell(Action<WalkPath>? listeners, WalkPath path)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Guard.Run("The listener of a path failed", listener, path);
    }
}

/// <summary>Beside a <see cref="PathSeeker"/>: its ways go straight wherever nothing is in between.</summary>
[InContent]
public sealed class PathSmoother : Component
{
    /// <summary>Between two points, so that a way follows the ground up and down.</summary>
    internal const int MostCells = 2;

    /// <summary>Leaves out the cells between which one can go straight, and puts even steps in their place.</summary>
    internal static void Straighten(GridGraph graph, List<int> cells, List<Vector3> points)
    {
        points.Add(graph.PlaceOf(cells[0]));
        for (int corner = 0; corner < cells.Count - 1;)
        {
            int next = corner + 1;
            while (next + 1 < cells.Count && graph.IsStraight(cells[corner], cells[next + 1]))
                next++;
            AddSteps(graph, points, graph.PlaceOf(cells[next]));
            corner = next;
        }
    }

    static void AddSteps(GridGraph graph, List<Vector3> points, Vector3 end)
    {
        var start = points[^1];
        int steps = Math.Max(1, (int)(Vector2.Distance(new(start.X, start.Z), new(end.X, end.Z)) / (graph.Map.Cell * MostCells)));
        for (int i = 1; i < steps; i++)
        {
            var point = Vector3.Lerp(start, end, (float)i / steps);
            // beside an obstacle no height is known: the ones before and after it tell enough
            if (graph.HeightAt(point) is var height && !float.IsNaN(height))
                points.Add(point with { Y = height });
        }
        points.Add(end);
    }
}

/// <summary>A way that was asked for, and what became of it. It arrives in a later frame, found or not.</summary>
[LuaBound]
public sealed class WalkPath(Vector3 from, Vector3 to)
{
    static int lastId;

    public Vector3 From { get; private set; } = from;
    public Vector3 To { get; private set; } = to;
    public int Id { get; private set; } = ++lastId;
    public bool IsDone { get; private set; }
    public bool HasError => State == PathState.Error;
    public string ErrorText { get; private set; } = "";

    /// <summary>Partial when it ends beside a goal that cannot be reached.</summary>
    public PathState State { get; private set; }

    /// <summary>From the start to the end. The list is the receiver's: he may change or empty it.</summary>
    public List<Vector3> Points { get; internal init; } = [];

    /// <summary>Told once, when a frame's arrivals are handled.</summary>
    [LuaHidden]
    public event Action<WalkPath>? Completed;

    /// <summary>Who asked; only his newest path is delivered.</summary>
    internal PathSeeker? Seeker { get; init; }

    /// <summary>Serves another search, as if it were new. It must have arrived, and nobody may need it any more.</summary>
    internal void Renew(Vector3 from, Vector3 to)
    {
        (From, To, Id) = (from, to, ++lastId);
        (IsDone, State, ErrorText, Completed) = (false, PathState.NotCalculated, "", null);
        Points.Clear();
    }

    internal void Finish(bool isPartial) => State = isPartial ? PathState.Partial : PathState.Complete;

    internal void Fail(string reason) => (State, ErrorText) = (PathState.Error, reason);

    internal void Deliver()
    {
        IsDone = true;
        foreach (var receiver in Delegate.EnumerateInvocationList(Completed))
            Guard.Run("The receiver of a path failed", receiver, this);
    }
}

public enum PathState { NotCalculated, Error, Complete, Partial }
