namespace Client;

/// <summary>The views above buildings: names, countdowns, buttons.</summary>
public sealed partial class HeadBuildInfoMgr : SingletonClass<HeadBuildInfoMgr>
{
    public UIComponent? mainView { get; set; }

    /// <summary>Makes the root of the views unless it is there.</summary>
    public void Init()
    {
        if (mainView != null)
            return;
        LuaHelper.GetPanelManager()?.AddPackage("CommonPack");
        mainView = new UIComponent { Name = "HeadBuildInfoList", Batched = true };
        Stage.Current.Root.Add(mainView);
    }

    public void ShowRoot() => SetVisible(true);

    /// <summary>The views keep their state.</summary>
    public void HideRoot() => SetVisible(false);

    public void ClearAllData()
    {
        mainView?.Dispose();
        mainView = null;
    }

    void SetVisible(bool visible)
    {
        if (mainView != null)
            mainView.Visible = visible;
    }
}
