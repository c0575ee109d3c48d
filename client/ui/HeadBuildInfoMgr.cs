[assembly: Engine.Lua.LuaBind(typeof(Client.SingletonClass<Client.HeadBuildInfoMgr>), Name = "HeadBuildInfoMgrSingleton")]

namespace Client;

/// <summary>
/// Owns the views over buildings, by the uids of their buildings, and keeps those that no building needs at the moment. It also
/// tells views, scripts and layout editor what the player does to buildings on the map.
/// </summary>
[LuaBound]
public sealed partial class HeadBuildInfoMgr : SingletonClass<HeadBuildInfoMgr>
{
    /// <summary>How far above its building's roof a view hangs.</summary>
    internal const float HeadOffset = 1.4f;

    /// <summary>Everything hangs below it.</summary>
    public UIComponent? mainView;

    readonly Dictionary<string, HeadBuildInfo> buildInfoDict = [];
    readonly Queue<HeadBuildInfo> m_freeHeadBuildInfoQue = [];
    readonly Listeners listeners = new();

    /// <summary>Makes the root unless it is there.</summary>
    [LuaHidden]
    public void Init()
    {
        if (mainView != null)
            return;
        LuaHelper.GetPanelManager()?.AddPackage("CommonPack");
        mainView = new UIComponent { Name = "HeadBuildInfoList", Batched = true };
        Stage.Current.Root.Add(mainView);
        listeners.On<string>(Event_Name.SureChangeBuildPos, OnChangeBuildPos);
        listeners.On<string>(Event_Name.CancelChangeBuildPos, OnChangeBuildPos);
        listeners.On<string, bool>(Event_Name.SelectBuild, OnSelectBuild);
        listeners.On<BuildSnapUnit>(Event_Name.OnLongPressBuild, OnLongPressBuild);
        listeners.On(Event_Name.OnExitSchoolLayoutMenu, OnExitSchoolLayoutMenu);
        listeners.On<string>(Event_Name.OnMoveSelectBuild, OnMoveSelectBuild);
        listeners.On<string, bool>(Event_Name.OnTouchEnd, OnTouchEnd);
    }

    /// <summary>Whether the root of all views is shown.</summary>
    public bool IsActive() => mainView?.Visible == true;

    /// <summary>Shows again what HideRoot has hidden.</summary>
    public void ShowRoot() => SetVisible(true);

    /// <summary>The views keep their state.</summary>
    public void HideRoot() => SetVisible(false);

    /// <summary>Ends all views, those in the pool too.</summary>
    public void ClearAllData()
    {
        if (mainView == null)
            return;
        listeners.End();
        mainView.Dispose();
        mainView = null;
        buildInfoDict.Clear();
        m_freeHeadBuildInfoQue.Clear();
    }

    void SetVisible(bool visible)
    {
        if (mainView != null)
            mainView.Visible = visible;
    }
}
