namespace Client;

// For whoever wants to know a way without walking it.
public sealed partial class AStarPathManager
{
    const int EveryGraph = -1;

    /// <summary>Asks for a way. The answer comes in a later frame, also when there is none.</summary>
    public WalkPath StartPath(Vector3 start, Vector3 end, Action<WalkPath>? callback) => StartPath(start, end, callback, EveryGraph);

    /// <param name="graphMask">Kept for callers: a scene has one ground.</param>
    public WalkPath StartPath(Vector3 start, Vector3 end, Action<WalkPath>? callback, int graphMask)
    {
        var path = new WalkPath(start, end);
        path.Completed += callback;
        CheckInit();
        astarPath!.Search(path);
        return path;
    }

    /// <summary>Whether somebody can stand at a place.</summary>
    public void CheckValidPos(Vector3 position, Action<bool> callback) => StartPath(position, position, path => callback(!path.HasError));

    /// <summary>Something has come, gone or moved.</summary>
    /// <param name="previous">Where it was before.</param>
    public void UpdateObstacleGraph(Collider collider, Collider? previous)
    {
        var region = collider.WorldBounds;
        astarPath?.Rescan(previous.IsAlive() ? region.Union(previous.WorldBounds) : region);
    }
}
