[assembly: Engine.Lua.LuaBind(typeof(Client.SingletonClass<Client.HeadUnitInfoMgr>), Name = "HeadUnitInfoMgrSingleton")]

namespace Client;

/// <summary>
/// Owns the views over the heads of units, by the uids of their units, keeps those that nobody needs at the moment, and counts
/// who talks. What is asked for somebody without a view does nothing.
/// </summary>
[LuaBound]
public sealed partial class HeadUnitInfoMgr : SingletonClass<HeadUnitInfoMgr>
{
    /// <summary>Everything hangs below it.</summary>
    public UIComponent? mainView;

    /// <summary>Talk bubbles on the screen, and those that are planned.</summary>
    public short talkCnt;

    /// <summary>Makes the root, beneath everything else on the screen, unless it is there.</summary>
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

    /// <summary>Views of a story go with <see cref="RemoveAllTempHeadView"/>.</summary>
    public void ClearAllData()
    {
        if (mainView == null)
            return;
        mainView.Dispose();
        (mainView, talkCnt) = (null, 0);
        unitInfoDict.Clear();
        m_freeHeadUnitInfoQue.Clear();
    }

    public bool IsCanTalk() => talkCnt < GameConst.maxUnitTalkCnt;

    public void UpdateTalkCnt(short value) => talkCnt = (short)Math.Max(0, Math.Min(talkCnt + value, GameConst.maxUnitTalkCnt));

    public void ClearTalkCnt() => talkCnt = 0;

    void SetVisible(bool visible)
    {
        if (mainView != null)
            mainView.Visible = visible;
    }
}
