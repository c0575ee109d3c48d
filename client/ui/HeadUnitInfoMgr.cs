namespace Client;

/// <summary>The views above the heads of units: names, hit points, speech.</summary>
public sealed partial class HeadUnitInfoMgr : SingletonClass<HeadUnitInfoMgr>
{
    public UIComponent? mainView { get; set; }
    public short talkCnt { get; set; }

    /// <summary>Makes the root of the views, beneath everything else on the screen, unless it is there.</summary>
    public void Init()
    {
        if (mainView != null)
            return;
        mainView = new UIComponent { Name = "HeadUnitInfoList", Batched = true };
        Stage.Current.Root.AddAt(mainView, 0);
        talkCnt = 0;
    }

    public void ShowRoot() => SetVisible(true);

    /// <summary>The views keep their state.</summary>
    public void HideRoot() => SetVisible(false);

    public void ClearAllData()
    {
        mainView?.Dispose();
        (mainView, talkCnt) = (null, 0);
    }

    void SetVisible(bool visible)
    {
        if (mainView != null)
            mainView.Visible = visible;
    }
}
