namespace Client;

/// <summary>How records and objects of buildings come, are confirmed by the player, and go.</summary>
public sealed partial class ObjectManager
{
    const string RestoreDecoration = "SimpleUnlitCutout";

    /// <summary>New buildings that the server has not confirmed yet, oldest first.</summary>
    readonly List<(BuildData Build, SceneObject Thing)> m_cachePrepBuildDict = [];

    int m_preBuildId;

    [LuaHidden]
    public void OnAddBuildUnit(BuildData record)
    {
        var store = BuildDataMgr.Instance;
        string uid = record.uid ?? "";
        record.isStorage = record.gridIndex <= BuildData.StoredFrom;
        if (store.ContainsData(uid))
        {
            store.UpdateData(uid, record);
            return;
        }
        store.AddData(uid, record);
        if (!record.isStorage)
            store.EnqueueData(record);
    }

    void OnUpdateBuildPosInfoUnit(BuildData record)
    {
        if (GetBuildingGo(record.uid ?? "") is not { } building)
            return;
        building.SetActive(true);
        building.Transform.Position = PlaceOf(record);
        Turn(building, record.rotationAngle);
        building.Get<BuildSnapUnit>()?.FollowGround();
    }

    void OnSureBuildUnit(string uid, BuildState state, bool isCreate)
    {
        QVGlobalData.Instance.editorBuildingUuid = "";
        m_preBuildId = 0;
        BuildDataMgr.Instance.TryGetData(uid, out var build);
        if (isBuildLayoutMode && !isCreate)
            ConfirmInTemplate(uid, build);
        else if (state == BuildState.Prepare)
            RequestConstruction(uid, build);
        else if (build?.isStorage == true && SnapUnitOf(uid) is { } unit)
        {
            PutDownStored(build, unit);
            SendMove(build);
        }
    }

    /// <summary>Nothing is sent while a layout template is tried out.</summary>
    void ConfirmInTemplate(string uid, BuildData? build)
    {
        var store = BuildDataMgr.Instance;
        if (uid != TempBuild)
        {
            if (SnapUnitOf(uid) is not { } placed)
                return;
            if (store.TryGetTemplateBuildData(uid, out var template))
                TakePlace(template!, placed);
            else if (build?.isStorage == true)
                PutDownStored(build, placed);
            return;
        }
        if (build == null)
            return;
        store.RemoveData(uid);
        if (SnapUnitOf(uid) is { } unit)
        {
            build.uid = PreCreated + Clock.LocalTime.Ticks;
            ReplaceBuildingGoUid(TempBuild, build.uid);
            if (Util.CallMethod("BuildingManager.GetBuildTempIdNextLevel", build.tempId) is [{ } next, ..] && Convert.ToUInt32(next) is not 0 and var id)
                build.tempId = id;
            build.buildState = BuildState.BuildFinish;
            TakePlace(build, unit);
            store.AddPreCreateTemplateBuildData(build);
            HeadBuildInfoMgr.Instance.TryReplaceHeadInfo(TempBuild, build);
            unit.ChangeModelColor(Colour.White, 0);
        }
        ReopenBuildWindow(build);
    }

    void RequestConstruction(string uid, BuildData? build)
    {
        if (build == null || SnapUnitOf(uid) is not { } unit)
            return;
        BuildDataMgr.Instance.RemoveData(uid);
        m_buildUnitGoDict.Remove(uid);
        m_cachePrepBuildDict.Add((build, unit.Object));
        TakePlace(build, unit);
        SceneMgr.ReqConstructBuilding(build.tempId, build.gridIndex, build.rotationAngle);
        unit.UpdateOldInfo(build.gridIndex, build.rotationAngle);
        LogUtil.Log($"向服务器发送建筑的位置：{build.tempId}   {build.name}   {build.gridIndex}  旋转角度：{build.rotationAngle}");
    }

    static void PutDownStored(BuildData build, BuildSnapUnit unit)
    {
        build.isStorage = false;
        unit.isFroceCheck = false;
        TakePlace(build, unit);
        unit.UpdateOldInfo(build.gridIndex, build.rotationAngle);
        RestoreShading(unit.Object, build);
    }

    static void TakePlace(BuildData build, BuildSnapUnit unit)
    {
        (build.gridIndex, build.rotationAngle) = (unit.GetGridIndexByCurPos(), unit.RotationAngle);
        unit.UpdateBuildData(build);
    }

    void OnCancelBuildUnit(string uid, BuildState state)
    {
        QVGlobalData.Instance.editorBuildingUuid = "";
        m_preBuildId = 0;
        if (state == BuildState.Prepare && !uid.StartsWith(PreCreated, StringComparison.Ordinal))
            RemoveBuildingGoByUid(uid);
    }

    public void RemoveBuildingGoByUid(string uid)
    {
        if (m_buildUnitGoDict.Remove(uid, out var building))
            building.DestroyNow();
        BuildDataMgr.Instance.RemoveData(uid);
        HeadBuildInfoMgr.Instance.RemoveHeadInfo(uid);
    }

    /// <summary>Takes all buildings out of the scene; records and views stay.</summary>
    public void OnCancelAllBuildUnit()
    {
        BuildDataMgr.Instance.ClearOtherData();
        foreach (var build in GetAllBuildData())
        {
            if (m_buildUnitGoDict.Remove(build.uid ?? "", out var building))
                building.DestroyNow();
        }
    }

    public List<BuildData> GetAllBuildData() => BuildDataMgr.Instance.GetBuildDataList();

    /// <summary>What was asked for before the connection was lost may never have reached the server; the scripts load anew what it knows.</summary>
    void OnReConnectingSuccess()
    {
        hasReconnectedAway = SceneMgr.isInOtherSchoolScene;
        if (hasReconnectedAway)
            return;
        foreach (var (build, thing) in m_cachePrepBuildDict)
        {
            thing.OrNull()?.DestroyNow();
            if (IsViewOf(TempBuild, build))
                HeadBuildInfoMgr.Instance.RemoveHeadInfo(TempBuild);
        }
        m_cachePrepBuildDict.Clear();
        RemoveOpenedAreas();
    }

    [LuaHidden]
    public HeadBuildInfo? GetOrCreateHeadBuild(Transform? tran, BuildData record)
    {
        if (HeadBuildInfoMgr.Instance.GetHeadInfo(record.uid ?? "") is { } view)
        {
            view.ResetHeadTrans(tran);
            view.InitInfo(record.uid ?? "", record, HeadBuildInfoMgr.HeadOffset);
            return view;
        }
        return HeadBuildInfoMgr.Instance.CreateHeadInfo(tran, record);
    }

    /// <summary>Shows the buildings, and the names of the people in front of them, when the player comes back from inside one.</summary>
    [LuaHidden]
    public void ActiveBuildGos()
    {
        m_buildGoGroup.OrNull()?.SetActive(true);
        foreach (var npc in m_buildGoGroup.OrNull()?.AllBelow<NpcCombatCtrl>() ?? [])
        {
            if (HeadUnitInfoMgr.Instance.TryGetHeadInfo(npc.uuid, out var view))
                view.Show();
        }
    }

    /// <summary>All new buildings have the same uid, so a view may have gone on to the next one.</summary>
    static bool IsViewOf(string uid, BuildData build) => HeadBuildInfoMgr.Instance.TryGetHeadInfo(uid, out var view) && view.TempBuildData == build;

    BuildSnapUnit? SnapUnitOf(string uid) => GetBuildingGo(uid)?.Get<BuildSnapUnit>();

    static void Turn(SceneObject building, int angle)
    {
        if (building.Transform.ChildCount > 0)
            building.Transform.Child(0).LocalEuler = building.Transform.Child(0).LocalEuler with { Y = angle };
    }

    static void RestoreShading(SceneObject building, BuildData build) =>
        Util.SetSceneObjectGray(building, false, build.IsDecoration ? RestoreDecoration : "");

    /// <summary>So that the player can go on choosing; walls go on by themselves.</summary>
    static void ReopenBuildWindow(BuildData build)
    {
        if (SchoolLayoutEditorPanel.Instance.IsActive() && build.tempId is not (NewWall or FinishedWall))
            Util.CallMethod("BuildingMainCtrl.OpenByCategory", 1);
    }
}
