namespace Client;

/// <summary>
/// A building that the player makes: he chooses it, places it, and its object waits for the server's answer. Only one is placed at a
/// time, under the uid <see cref="Uid"/>; several may wait.
/// </summary>
public sealed class NewBuilding : SingletonClass<NewBuilding>
{
    public const string Uid = "tempBuildUnit";

    /// <summary>How the uids of buildings begin that exist only in a layout template being edited.</summary>
    public const string InTemplate = "preCreateBuild_";

    /// <summary>Oldest first.</summary>
    readonly List<(BuildData Build, SceneObject Thing)> waiting = [];

    /// <summary>The template of the one that is being placed.</summary>
    int chosen;

    /// <summary>Buildings that stand there already, and that no store knows yet.</summary>
    public IEnumerable<BuildData> Unconfirmed => waiting.Where(entry => entry.Thing.IsAlive()).Select(entry => entry.Build);

    /// <summary>Shows a new building for the player to place. Asking for the same one again changes nothing.</summary>
    public void AddTempBuildUnit(int buildId)
    {
        if (buildId == chosen)
            return;
        using var row = Tables.Row(buildId, "BuildingTemplate");
        if (row == null)
        {
            LogUtil.LogError($"There is no building {buildId} in the table \"BuildingTemplate\"");
            return;
        }
        if (BuildDataMgr.Instance.ContainsData(Uid))
            Buildings.Instance.Remove(Uid);
        var build = new BuildData { uid = Uid, tempId = (uint)buildId, buildState = BuildState.Prepare };
        build.ReadTemplate(row);
        (build.gridIndex, build.rotationAngle) = (row.Whole("nGridIndex"), row.Whole("nRotationAngle"));
        if (build.IsFunctionBuilding)
            build.gridIndex = FreePlace.Near(build);
        Choose(build);
        BuildingLoader.Instance.LoadBuild(build, null, false);
    }

    /// <summary>From now on this is the one that is being placed.</summary>
    internal void Choose(BuildData build)
    {
        chosen = (int)build.tempId;
        BuildDataMgr.Instance.AddData(Uid, build);
        QVGlobalData.Instance.editorBuildingUuid = Uid;
    }

    /// <summary>The player has confirmed the place of a building, of a new one or another.</summary>
    public void OnSureBuildUnit(string uid, BuildState state, bool isCreate)
    {
        QVGlobalData.Instance.editorBuildingUuid = "";
        chosen = 0;
        BuildDataMgr.Instance.TryGetData(uid, out var build);
        if (Buildings.Instance.IsTemplateShown && !isCreate)
            ConfirmInTemplate(uid, build);
        else if (state == BuildState.Prepare)
            RequestConstruction(uid, build);
        else if (build?.isStorage == true && Buildings.Instance.UnitOf(uid) is { } unit)
        {
            StorageBox.PutDown(build, unit);
            BuildingMoves.SendMove(build);
        }
    }

    public void OnCancelBuildUnit(string uid, BuildState state)
    {
        QVGlobalData.Instance.editorBuildingUuid = "";
        chosen = 0;
        if (state == BuildState.Prepare && !uid.StartsWith(InTemplate, StringComparison.Ordinal))
            Buildings.Instance.Remove(uid);
    }

    /// <summary>The oldest of a kind that waits for the server, which has answered now.</summary>
    public (BuildData Build, SceneObject Thing)? TakeWaiting(uint tempId)
    {
        waiting.RemoveAll(entry => !entry.Thing.IsAlive());
        int index = waiting.FindIndex(entry => entry.Build.tempId == tempId);
        if (index < 0)
            return null;
        var found = waiting[index];
        waiting.RemoveAt(index);
        return found;
    }

    /// <summary>What was asked for before the connection was lost may never have reached the server; the scripts load anew what it knows.</summary>
    public void ForgetWaiting()
    {
        foreach (var (build, thing) in waiting)
        {
            thing.OrNull()?.DestroyNow();
            if (HasViewOf(build))
                HeadBuildInfoMgr.Instance.RemoveHeadInfo(Uid);
        }
        waiting.Clear();
    }

    /// <summary>The editor is left: what was not confirmed goes.</summary>
    public void Drop()
    {
        Forget();
        Buildings.Instance.Remove(Uid);
    }

    /// <summary>Any building can be chosen again.</summary>
    public void Forget() => chosen = 0;

    /// <summary>All new buildings have the same uid, so a view may have gone on to the next one.</summary>
    public static bool HasViewOf(BuildData build) => HeadBuildInfoMgr.Instance.TryGetHeadInfo(Uid, out var view) && view.TempBuildData == build;

    /// <summary>So that the player can go on choosing; walls go on by themselves.</summary>
    public static void ReopenWindow(BuildData build)
    {
        if (SchoolLayoutEditorPanel.Instance.IsActive() && !NextWall.IsWall(build))
            Util.CallMethod("BuildingMainCtrl.OpenByCategory", 1);
    }

    /// <summary>The place that the player has given it, as <see cref="BuildSnapUnit"/> knows it.</summary>
    internal static void TakePlace(BuildData build, BuildSnapUnit unit)
    {
        (build.gridIndex, build.rotationAngle) = (unit.GetGridIndexByCurPos(), unit.RotationAngle);
        unit.UpdateBuildData(build);
    }

    void RequestConstruction(string uid, BuildData? build)
    {
        if (build == null || Buildings.Instance.UnitOf(uid) is not { } unit)
            return;
        BuildDataMgr.Instance.RemoveData(uid);
        Buildings.Instance.Objects.Remove(uid);
        waiting.Add((build, unit.Object));
        TakePlace(build, unit);
        LuaHelper.GetSceneManager()!.ReqConstructBuilding(build.tempId, build.gridIndex, build.rotationAngle);
        unit.UpdateOldInfo(build.gridIndex, build.rotationAngle);
        LogUtil.Log($"向服务器发送建筑的位置：{build.tempId}   {build.name}   {build.gridIndex}  旋转角度：{build.rotationAngle}");
    }

    /// <summary>Nothing is sent while a layout template is tried out.</summary>
    static void ConfirmInTemplate(string uid, BuildData? build)
    {
        var store = BuildDataMgr.Instance;
        if (uid != Uid)
        {
            if (Buildings.Instance.UnitOf(uid) is not { } placed)
                return;
            if (store.TryGetTemplateBuildData(uid, out var template))
                TakePlace(template!, placed);
            else if (build?.isStorage == true)
                StorageBox.PutDown(build, placed);
            return;
        }
        if (build == null)
            return;
        store.RemoveData(uid);
        if (Buildings.Instance.UnitOf(uid) is { } unit)
        {
            build.uid = InTemplate + Clock.LocalTime.Ticks;
            Buildings.Instance.Rename(Uid, build.uid);
            if (Util.CallMethod("BuildingManager.GetBuildTempIdNextLevel", build.tempId) is [{ } next, ..] && Convert.ToUInt32(next) is not 0 and var id)
                build.tempId = id;
            build.buildState = BuildState.BuildFinish;
            TakePlace(build, unit);
            store.AddPreCreateTemplateBuildData(build);
            HeadBuildInfoMgr.Instance.TryReplaceHeadInfo(Uid, build);
            unit.ChangeModelColor(Colour.White, 0);
        }
        ReopenWindow(build);
    }
}
