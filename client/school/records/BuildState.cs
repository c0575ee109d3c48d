namespace Client;

/// <summary>Where a building stands in its life. Those the host never sets belong to the scripts.</summary>
[LuaBound]
public enum BuildState : sbyte
{
    None,
    /// <summary>Placed by the player, not yet confirmed by the server.</summary>
    Prepare,
    InBuild, InUpgrade, BuildFinish, UpgradeFinish,
    MeetLevel, SeedsIng, Mature,
    /// <summary>A farm plot without a seed.</summary>
    Leisure,
    Broken, Destroy,
    /// <summary>A box that waits to be opened.</summary>
    OpenBox = 15,
}
