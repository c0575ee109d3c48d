using System.Diagnostics.CodeAnalysis;

namespace Client;

// Finding, making and giving back views.
public sealed partial class HeadBuildInfoMgr
{
    /// <summary>Views in the pool.</summary>
    public int FreeCount => m_freeHeadBuildInfoQue.Count;

    [LuaHidden]
    public bool TryGetHeadInfo(string uid, [NotNullWhen(true)] out HeadBuildInfo? view) => buildInfoDict.TryGetValue(uid, out view);

    /// <summary>The building's view, or a free one, which it gets. Whoever asks lets it show the building.</summary>
    public HeadBuildInfo? GetHeadInfo(string uid)
    {
        if (TryGetHeadInfo(uid, out var view) || (view = GetFreeHeadInfo()) == null)
            return view;
        view.Show();
        return buildInfoDict[uid] = view;
    }

    /// <summary>A view that no building uses; nothing when there is none.</summary>
    public HeadBuildInfo? GetFreeHeadInfo() => m_freeHeadBuildInfoQue.TryDequeue(out var view) ? view : null;

    /// <summary>Does what GetFreeHeadInfo does.</summary>
    public HeadBuildInfo? DequeueInfo() => GetFreeHeadInfo();

    /// <summary>Puts an empty view into the pool.</summary>
    public void EnqueueInfo(HeadBuildInfo view) => m_freeHeadBuildInfoQue.Enqueue(view);

    internal HeadBuildInfo? GetOrCreateHeadBuild(Transform? tran, BuildData record)
    {
        if (GetHeadInfo(record.uid ?? "") is not { } view)
            return CreateHeadInfo(tran, record);
        view.ResetHeadTrans(tran);
        view.InitInfo(record.uid ?? "", record, HeadOffset);
        return view;
    }

    /// <summary>Makes a view for a building that has none; nothing without a model to hang over.</summary>
    internal HeadBuildInfo? CreateHeadInfo(Transform? tran, BuildData buildData) =>
        tran.IsAlive() ? Fill(Packages.Create("CommonPack", "BuildInfo"), tran, buildData) : null;

    /// <summary>Gives a building this view, which shows it, unless it has one.</summary>
    public void AddHeadInfo(BuildData buildData, HeadBuildInfo view)
    {
        if (Register(buildData.uid ?? "", view))
            view.InitInfo(buildData.uid ?? "", buildData, HeadOffset);
    }

    /// <summary>The caller lets the view show something.</summary>
    public void AddHeadInfoNotInit(string uuid, HeadBuildInfo view) => Register(uuid, view);

    /// <summary>The view of a building goes on under another uid; false when there is none.</summary>
    [LuaHidden]
    public bool TryReplaceHeadInfo(string uid, BuildData buildData)
    {
        if (!buildInfoDict.Remove(uid, out var view))
            return false;
        string next = buildData.uid ?? "";
        RemoveHeadInfo(next);
        view.InitInfo(next, buildData, HeadOffset);
        buildInfoDict[next] = view;
        return true;
    }

    /// <summary>The building's view goes back to the pool.</summary>
    public void RemoveHeadInfo(string uid)
    {
        if (buildInfoDict.Remove(uid, out var view))
            view.Remove();
    }

    /// <summary>Shows what the record says now, if the building has a view.</summary>
    public void UpdateHeadInfo(BuildData buildData)
    {
        if (TryGetHeadInfo(buildData.uid ?? "", out var view))
            view.UpdateHeadInfo(buildData);
    }

    /// <summary>Lets the building's view follow a production, from one server time to another.</summary>
    public void UpdateOtherBar(string uuid, uint startTime, uint completeTime, string tip, string showItemIconPath, int creaetType,
        int createId, bool isEnableProValue)
    {
        if (TryGetHeadInfo(uuid, out var view))
            view.UpdateOtherBar(startTime, completeTime, tip, showItemIconPath, creaetType, createId, isEnableProValue);
    }

    /// <summary>The building's view stops following a production.</summary>
    public void HideOtherBarInfo(string uuid)
    {
        if (TryGetHeadInfo(uuid, out var view))
            view.HideOtherBarInfo();
    }

    /// <summary>Starts the countdown of a building, which gets a view if it has none.</summary>
    public void ShowBuildTimeMenu(SceneObject? go, BuildData buildData)
    {
        if (TryGetHeadInfo(buildData.uid ?? "", out var view))
        {
            view.StartBuildTime((int)buildData.completeTime, HeadBuildInfo.UpgradeTimeOf(buildData));
            return;
        }
        Packages.CreateAsync("CommonPack", "BuildInfo", made =>
        {
            if (go.IsAlive() && mainView != null && !buildInfoDict.ContainsKey(buildData.uid ?? ""))
                Fill(made, go.Transform, buildData);
            else
                made?.Dispose();
        });
    }

    /// <summary>Decorations have a view only while they are being placed.</summary>
    public bool TryGetDecorateHeadInfo(string uuid, Transform? tran, BuildData unitData, [NotNullWhen(true)] out HeadBuildInfo? view)
    {
        if (GetHeadInfo(uuid) is { } known)
        {
            known.ResetHeadTrans(tran);
            known.InitInfo(unitData.uid ?? "", unitData, HeadOffset);
        }
        else
        {
            CreateHeadInfo(tran, unitData);
        }
        return TryGetHeadInfo(uuid, out view);
    }

    public void ShowAllHeadInfo()
    {
        if (mainView == null)
            return;
        mainView.Visible = true;
        foreach (var view in buildInfoDict.Values.ToArray())
            view.Show();
    }

    /// <summary>The root stays as it is.</summary>
    public void HideAllHeadInfo()
    {
        if (mainView == null)
            return;
        foreach (var view in buildInfoDict.Values)
            view.Hide();
    }

    public void RemoveAllHeadInfo()
    {
        if (mainView == null)
            return;
        foreach (string uid in buildInfoDict.Keys.ToArray())
            RemoveHeadInfo(uid);
    }

    public void HideHeadInfo(string uuid)
    {
        if (TryGetHeadInfo(uuid, out var view))
            view.Hide();
    }

    HeadBuildInfo? Fill(UIElement? made, Transform tran, BuildData buildData)
    {
        if (made is not UIComponent element)
            return null;
        element.Batched = true;
        var view = element.Display!.Object.GetOrAdd<HeadBuildInfo>();
        view.InitView(tran, element);
        AddHeadInfo(buildData, view);
        return view;
    }

    /// <summary>False when the building has a view already.</summary>
    bool Register(string uid, HeadBuildInfo view)
    {
        mainView?.Add(view.mainView);
        return buildInfoDict.TryAdd(uid, view);
    }
}
