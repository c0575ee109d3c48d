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

    /// <summary>Makes the root unless it is there.</summary>
    [LuaHidden]
    public void Init()
    {
        if (mainView != null)
            return;
        LuaHelper.GetPanelManager()?.AddPackage("CommonPack");
        mainView = new UIComponent { Name = "HeadBuildInfoList", Batched = true };
        Stage.Current.Root.Add(mainView);
        MsgEvent.AddListener<string>(Event_Name.SureChangeBuildPos, OnChangeBuildPos);
        MsgEvent.AddListener<string>(Event_Name.CancelChangeBuildPos, OnChangeBuildPos);
        MsgEvent.AddListener<string, bool>(Event_Name.SelectBuild, OnSelectBuild);
        MsgEvent.AddListener<BuildSnapUnit>(Event_Name.OnLongPressBuild, OnLongPressBuild);
        MsgEvent.AddListener(Event_Name.OnExitSchoolLayoutMenu, OnExitSchoolLayoutMenu);
        MsgEvent.AddListener<string>(Event_Name.OnMoveSelectBuild, OnMoveSelectBuild);
        MsgEvent.AddListener<string, bool>(Event_Name.OnTouchEnd, OnTouchEnd);
    }

    public bool IsActive() => mainView?.Visible == true;

    public void ShowRoot() => SetVisible(true);

    /// <summary>The views keep their state.</summary>
    public void HideRoot() => SetVisible(false);

    public void ClearAllData()
    {
        if (mainView == null)
            return;
        MsgEvent.RemoveListener<string>(Event_Name.SureChangeBuildPos, OnChangeBuildPos);
        MsgEvent.RemoveListener<string>(Event_Name.CancelChangeBuildPos, OnChangeBuildPos);
        MsgEvent.RemoveListener<string, bool>(Event_Name.SelectBuild, OnSelectBuild);
        MsgEvent.RemoveListener<BuildSnapUnit>(Event_Name.OnLongPressBuild, OnLongPressBuild);
        MsgEvent.RemoveListener(Event_Name.OnExitSchoolLayoutMenu, OnExitSchoolLayoutMenu);
        MsgEvent.RemoveListener<string>(Event_Name.OnMoveSelectBuild, OnMoveSelectBuild);
        MsgEvent.RemoveListener<string, bool>(Event_Name.OnTouchEnd, OnTouchEnd);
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
