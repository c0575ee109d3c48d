[assembly: Engine.Lua.LuaBind(typeof(Client.SingletonClass<Client.HeadUnitInfoMgr>), Name = "HeadUnitInfoMgrSingleton")]

namespace Client;

/// <summary>
/// Owns the views over the heads of units, by the uids of their units, keeps those that nobody needs at the moment, and counts
/// who talks. What is asked for somebody without a view does nothing.
/// </summary>
[LuaBound]
public sealed partial class HeadUnitInfoMgr : SingletonClass<HeadUnitInfoMgr>
{
    readonly Dictionary<string, HeadUnitInfo> unitInfoDict = [];
    readonly Queue<HeadUnitInfo> m_freeHeadUnitInfoQue = [];

    /// <summary>Everything hangs below it.</summary>
    public UIComponent? mainView;

    /// <summary>Those who say something, over the views of buildings, which would hide it.</summary>
    UIComponent? talkView;

    /// <summary>Talk bubbles on the screen, and those that are planned.</summary>
    public short talkCnt;

    /// <summary>Makes the root, beneath everything else on the screen, unless it is there.</summary>
    public void Init()
    {
        if (mainView != null)
            return;
        mainView = new UIComponent { Name = "HeadUnitInfoList", Batched = true };
        var root = Stage.Current.Root;
        root.AddAt(mainView, 0);
        int buildings = 0;
        while (buildings < root.Count && root.At(buildings) != HeadBuildInfoMgr.Instance.mainView)
            buildings++;
        talkView = new UIComponent { Name = "HeadTalkList", Batched = true };
        root.AddAt(talkView, buildings < root.Count ? buildings + 1 : 1);
        talkCnt = 0;
    }

    /// <summary>Puts a view in front of all others while somebody talks.</summary>
    internal void Raise(UIComponent view, bool isTalking)
    {
        if (!view.IsDisposed && (isTalking ? talkView : mainView) is { IsDisposed: false } layer)
            layer.Add(view);
    }

    /// <summary>Shows again what HideRoot has hidden.</summary>
    public void ShowRoot() => SetVisible(true);

    /// <summary>The views keep their state.</summary>
    public void HideRoot() => SetVisible(false);

    /// <summary>Views of a story go with <see cref="RemoveAllTempHeadView"/>.</summary>
    public void ClearAllData()
    {
        if (mainView == null)
            return;
        mainView.Dispose();
        talkView!.Dispose();
        (mainView, talkView, talkCnt) = (null, null, 0);
        unitInfoDict.Clear();
        m_freeHeadUnitInfoQue.Clear();
    }

    /// <summary>Whether one more may talk without a muddle of bubbles.</summary>
    public bool IsCanTalk() => talkCnt < GameConst.maxUnitTalkCnt;

    /// <summary>Adds to talkCnt; a negative number takes away.</summary>
    public void UpdateTalkCnt(short value) => talkCnt = (short)Math.Max(0, Math.Min(talkCnt + value, GameConst.maxUnitTalkCnt));

    /// <summary>Nobody counts as talking any more.</summary>
    public void ClearTalkCnt() => talkCnt = 0;

    void SetVisible(bool visible)
    {
        if (mainView != null)
            mainView.Visible = talkView!.Visible = visible;
    }
}
