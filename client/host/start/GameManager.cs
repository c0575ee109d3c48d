namespace Client;

/// <summary>Starts the game and follows its life.</summary>
[LuaBound]
public sealed partial class GameManager : Manager
{
    [LuaBound] public static bool initialize;

    /// <summary>The update server's version, once it is known.</summary>
    public string newVersion = "";

    /// <summary>Called by the update panel when its view is there, and by the splash at its end.</summary>
    public void Init() => Util.Log("GameInit::");

    public void ClickContinueUpdate(bool isResetUpdate) => Util.Log("ContineUpdate---->>>>" + isResetUpdate);

    public void UpdateComplete() => SdkMgr.SendAnalyticsTrack("update_finish", null);
}
