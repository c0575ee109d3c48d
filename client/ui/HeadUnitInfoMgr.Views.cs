using System.Diagnostics.CodeAnalysis;

namespace Client;

// Finding views, giving them back, and passing on what is asked of them.
public sealed partial class HeadUnitInfoMgr
{
    const float HeadOffset = 0.4f;

    readonly Queue<UIComponent> m_tempHeadView = [];

    /// <summary>Views in the pool.</summary>
    public int FreeCount => m_freeHeadUnitInfoQue.Count;

    public bool TryGetHeadInfo(string uid, [NotNullWhen(true)] out HeadUnitInfo? view) => unitInfoDict.TryGetValue(uid, out view);

    /// <summary>Whether the unit has a view.</summary>
    public bool ContainsKey(string uid) => unitInfoDict.ContainsKey(uid);

    /// <summary>The unit's view, or a free one, which it gets. Whoever asks lets it show the unit.</summary>
    public HeadUnitInfo? GetHeadInfo(string uid)
    {
        if (TryGetHeadInfo(uid, out var view) || (view = GetFreeHeadInfo()) == null)
            return view;
        view.Show();
        return unitInfoDict[uid] = view;
    }

    /// <summary>The same, with a new view when no free one is left, hung over the unit's model.</summary>
    [LuaHidden]
    public HeadUnitInfo? GetOrCreateHeadInfo(string uid, Transform unit)
    {
        if (GetHeadInfo(uid) is { } view)
        {
            view.ResetHeadTrans(unit);
            return view;
        }
        if (Packages.Create("CommonPack", "HeadUnitInfo") is not UIComponent element)
            return null;
        element.Batched = true;
        view = element.Display!.Object.GetOrAdd<HeadUnitInfo>();
        view.InitView(unit, element);
        mainView?.Add(element);
        return unitInfoDict[uid] = view;
    }

    /// <summary>A view that nobody uses any more; nothing when there is none.</summary>
    public HeadUnitInfo? GetFreeHeadInfo() => m_freeHeadUnitInfoQue.TryDequeue(out var view) ? view : null;

    /// <summary>Does what GetFreeHeadInfo does.</summary>
    public HeadUnitInfo? DequeueInfo() => GetFreeHeadInfo();

    /// <summary>Puts an empty view into the pool.</summary>
    public void EnqueueInfo(HeadUnitInfo view) => m_freeHeadUnitInfoQue.Enqueue(view);

    /// <summary>Gives a unit this view, which shows it, unless it has one.</summary>
    public void AddHeadInfo(UnitData unitData, HeadUnitInfo view)
    {
        if (!unitInfoDict.TryAdd(unitData.uid ?? "", view))
            return;
        mainView?.Add(view.mainView);
        view.InitInfo(unitData.uid ?? "", unitData, HeadOffset);
    }

    public void AddHeadInfo(string uid, HeadUnitInfo view, string name, E_UnitType unitType, float headOffset)
    {
        mainView?.Add(view.mainView);
        if (unitInfoDict.TryAdd(uid, view))
            view.InitInfo(uid, name, unitType, headOffset);
    }

    /// <summary>The unit's view goes back to the pool.</summary>
    public void RemoveHeadInfo(string uid)
    {
        if (unitInfoDict.Remove(uid, out var view))
            view.Remove();
    }

    /// <summary>A view that only a story needs.</summary>
    public void AddTempHeadView(UIComponent view)
    {
        mainView?.Add(view);
        m_tempHeadView.Enqueue(view);
    }

    /// <summary>Ends the views that were made for a story.</summary>
    public void RemoveAllTempHeadView()
    {
        while (m_tempHeadView.TryDequeue(out var view))
            view.Dispose();
    }

    /// <summary>Kept for the scripts.</summary>
    public void UpdateHeadInfo(UnitData unitData) { }

    /// <summary>Lets the unit say lines of a row of "ServerParameter".</summary>
    public void UpdateDialogInfo(string uid, int dialogId, int specCount, bool isLimitCnt, bool isAllScene) =>
        Find(uid)?.UpdateDialog(dialogId, specCount, isLimitCnt, isAllScene);

    /// <summary>Lets the unit say a text: see HeadUnitInfo's UpdateSpecDialog.</summary>
    public void UpdateSpecDialogInfo(string uid, string content, float duration, bool isLimitCnt, bool isAllScene) =>
        Find(uid)?.UpdateSpecDialog(content, duration, isLimitCnt, isAllScene);

    public void StopDialogInfo(string uid) => Find(uid)?.StopDialog();

    /// <summary>Takes the line below the name away.</summary>
    public void ClearOtherName(string uid) => Find(uid)?.ClearOtherName();

    /// <summary>Back to the plain title, whatever the level.</summary>
    public void ShowTitle(string uid, int boundaryLevel) => Find(uid)?.HideTitle();

    /// <summary>Refreshes the buttons over all units of a template.</summary>
    public void ShowTitle(int tempId)
    {
        foreach (var view in Views())
        {
            if (view.tempId == tempId)
                view.ShowTitle();
        }
    }

    /// <summary>The sign that a disciple needs something; a kind below 1 hides it.</summary>
    public void ShowNeedTip(string uid, bool isShow, int needType, string url) => Find(uid)?.ShowNeedTip(isShow, url, needType);

    /// <summary>Kept for the scripts.</summary>
    public void HideOtherBarInfo(string uid) { }

    public void HideHeadInfo(string uid) => Find(uid)?.Hide();

    public void ShowAllHeadInfo()
    {
        foreach (var view in Views())
            view.Show();
    }

    public void HideAllHeadInfo()
    {
        foreach (var view in Views())
            view.Hide();
    }

    /// <summary>Hides all others.</summary>
    public void ShowSpecAllHeadInfo(E_UnitType unitType)
    {
        foreach (var view in Views())
        {
            if (view.UnitType == unitType)
                view.Show();
            else
                view.Hide();
        }
    }

    /// <summary>Hides the views of all units of a kind.</summary>
    public void HideSpecAllHeadInfo(E_UnitType unitType)
    {
        foreach (var view in Views())
        {
            if (view.UnitType == unitType)
                view.Hide();
        }
    }

    public void RemoveAllHeadInfo()
    {
        foreach (string uid in mainView == null ? [] : unitInfoDict.Keys.ToArray())
            RemoveHeadInfo(uid);
    }

    /// <summary>The views of all units of a kind go back to the pool.</summary>
    public void RemoveSpecAllHeadInfo(E_UnitType unitType)
    {
        foreach (string uid in mainView == null ? [] : unitInfoDict.Keys.Where(uid => unitInfoDict[uid].UnitType == unitType).ToArray())
            RemoveHeadInfo(uid);
    }

    HeadUnitInfo? Find(string uid) => unitInfoDict.GetValueOrDefault(uid);

    /// <summary>None before the root is there. A copy: showing somebody asks the scripts, who may add and remove views.</summary>
    HeadUnitInfo[] Views() => mainView == null ? [] : [.. unitInfoDict.Values];
}
