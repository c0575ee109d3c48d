namespace Client;

/// <summary>How far the loads that were started together have come.</summary>
public class ABLoadProgress
{
    public float percent;
    public int totalCount, completeCount;

    /// <summary>The one that ended last.</summary>
    public ABLoader? abLoader;
}
