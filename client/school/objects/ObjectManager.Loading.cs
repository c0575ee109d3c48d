namespace Client;

/// <summary>From a building's record to its object.</summary>
public sealed partial class ObjectManager
{
    const string ModelFolder = "BuildABs/Model/", LayoutWindow = "UI/BuildingMain/SchoolLayoutEditorCtrl";
    const string PortalPoint = "fx_ChuanSongPoint", Portal = "fx_ChuanSong";

    /// <summary>Buildings appear at this height and sink to the ground.</summary>
    const float ArrivalHeight = 8;

    /// <param name="callback">Gets the placed building; not called when none could be placed.</param>
    /// <param name="isInStorgeBuild">The player takes it out of the storage box.</param>
    [LuaHidden]
    public void LoadBuild(BuildData unitData, Action<Transform>? callback, bool isInStorgeBuild)
    {
        if (ModelNameOf(unitData.modelId) is not { } name)
        {
            LogUtil.LogError("模型表找不到该模型ID：" + unitData.modelId);
            GiveUp(unitData, isInStorgeBuild);
            if (!isInStorgeBuild)
                BuildDataMgr.Instance.RemoveData(unitData.uid ?? "");
            buildLoadCntPerFrame++;
            return;
        }
        bool wasKept = IsKept(unitData);
        LoadModel(name, model =>
        {
            if (IsWanted(unitData, wasKept, isInStorgeBuild) && ModelNameOf(unitData.modelId) == name)
            {
                PlaceBuild(model, unitData, callback, isInStorgeBuild);
                return;
            }
            model.DestroyNow();
            if (!IsWanted(unitData, wasKept, isInStorgeBuild))
            {
                GiveUp(unitData, isInStorgeBuild);
                return;
            }
            // it was upgraded meanwhile
            buildLoadCntPerFrame--;
            LoadBuild(unitData, callback, isInStorgeBuild);
        }, () => GiveUp(unitData, isInStorgeBuild));
    }

    /// <summary>Nothing could be placed: what came out of the box goes back there, and a new building can be chosen again.</summary>
    void GiveUp(BuildData build, bool isFromBox)
    {
        if (!IsKept(build) || GetBuildingGo(build.uid ?? "") != null)
            return;
        if (isFromBox)
            PutAway(build);
        else if (build.buildState == BuildState.Prepare)
            OnCancelBuildUnit(build.uid ?? "", BuildState.Prepare);
    }

    /// <summary>Every load of a building ends here: whatever came of it, its place is free for the next one.</summary>
    void LoadModel(string name, Action<SceneObject> arrived, Action? missing = null) =>
        ResManager.LoadPrefabAsync(ModelFolder + name, name, model =>
        {
            try
            {
                if (model is SceneObject thing)
                    arrived(thing);
                else
                    missing?.Invoke();
            }
            finally
            {
                buildLoadCntPerFrame++;
            }
        });

    string? ModelNameOf(int modelId)
    {
        using var row = DataTableMgr.GetData(modelId, "ClientModelTemplate");
        return row?.Text("szModelName");
    }

    /// <summary>Whether one of the stores holds this very record.</summary>
    static bool IsKept(BuildData build)
    {
        var store = BuildDataMgr.Instance;
        string uid = build.uid ?? "";
        return store.TryGetData(uid, out var found) && found == build
            || store.TryGetTemplateBuildData(uid, out found) && found == build
            || store.TryGetPreCreateBuildData(uid, out found) && found == build;
    }

    /// <summary>
    /// The player may have left the school, visit another, or have chosen another building since the load began. While he watches a
    /// story there is nothing that he could place.
    /// </summary>
    bool IsWanted(BuildData build, bool wasKept, bool isFromBox) =>
        build.isPayavisit
        || IsInOwnSchool && (!wasKept || IsKept(build)) && GetBuildingGo(build.uid ?? "") == null
            && build.isStorage == isFromBox && !IsHiddenByTemplate(build)
            && !(SceneMgr.isInStory && (isFromBox || build.buildState == BuildState.Prepare));

    bool IsInOwnSchool => SceneMgr.sceneType == E_SceneType.Main && !SceneMgr.isInOtherSchoolScene;

    /// <summary>A layout template shows decorations of its own in place of the player's.</summary>
    bool IsHiddenByTemplate(BuildData build) =>
        isBuildLayoutMode && !build.IsFunctionBuilding && !build.isStorage && build.buildState != BuildState.Prepare
        && BuildDataMgr.Instance.TryGetData(build.uid ?? "", out var own) && own == build;

    void PlaceBuild(SceneObject thing, BuildData build, Action<Transform>? callback, bool isInStorgeBuild)
    {
        var root = thing.Transform;
        root.SetParent(GetBuildingGoGroup().Transform);
        (root.LocalEuler, root.LocalScale) = (Vector3.Zero, build.scale);

        if (build.IsFunctionBuilding && isBuildLayoutMode
            && Util.CallMethod("SchoolLayoutTemplateCtrl.GetLayoutTemplateByFuncBuildType", build.uid, build.buildTypeId, null, build.gridIndex)
                is [{ } cell, { } rotation, ..])
            (build.gridIndex, build.rotationAngle) = (Convert.ToInt32(cell), Convert.ToInt32(rotation));
        if (build.IsDecoration && (build.buildState == BuildState.Prepare || isInStorgeBuild))
            PutInView(build);

        root.Position = PlaceOf(build) with { Y = ArrivalHeight };
        var model = root.ChildCount > 0 ? root.Child(0) : root;
        model.LocalEuler = model.LocalEuler with { Y = build.rotationAngle };
        ShowState(build, model);
        m_buildUnitGoDict[build.uid ?? ""] = thing;
        if (build.IsDecoration && build.buildState != BuildState.Prepare)
        {
            var placed = thing.Add<BuildSnapUnit>();
            placed.Init(build);
            callback?.Invoke(root);
            if (isInStorgeBuild && placed.IsAlive())
                placed.CheckInitBuildInter(true);
            return;
        }
        GetOrCreateHeadBuild(root, build);
        var unit = thing.Add<BuildSnapUnit>();
        unit.Init(build);
        if (build.IsFunctionBuilding && build.buildState == BuildState.Prepare)
            SetFollowBuilding(build.uid ?? "");
        if (build.buildState == BuildState.Prepare || build.isStorage && SchoolLayoutEditorPanel.Instance.IsActive())
        {
            SchoolLayoutEditorPanel.Instance.SelectBuildModel = root;
            MsgEvent.Broadcast(Event_Name.OnChangeHeadBounchTipState, false);
            Util.CallMethod("CtrlManager.OpenStaticPanel", LayoutWindow);
            unit.ChangeBuildModelColor();
        }
        callback?.Invoke(root);
        InitBuildNPC(build.buildTypeId, build.buildState, root);
    }

    static Vector3 PlaceOf(BuildData build) =>
        GridManager.Instance.GetWorldCenterPos(build.gridIndex, build.rowCount, build.columCount, ModelPointAnchor.Center);

    /// <summary>A new decoration lands where the player looks.</summary>
    static void PutInView(BuildData build)
    {
        var window = App.Form.Window;
        if (Camera.Main is { } camera)
        {
            var ray = camera.ToRay(new Vector2(window.Width, window.Height) / 2);
            if (Physics.Ray(ray.From, ray.Along, 10000, GameConst.GroundLayer, out var hit))
                build.gridIndex = GridManager.Instance.GetGridIndexByPos(hit.Point, ModelPointAnchor.Center);
        }
        var place = PlaceOf(build);
        CameraController.Instance?.SetCameraMaxZoom(true);
        CameraController.Instance?.SetCameraPos(new Vector3(place.X - 59, 0, place.Z + 114), true);
    }

    /// <summary>Scaffold, portal and entrance, as far as the building is built.</summary>
    void ShowState(BuildData build, Transform model)
    {
        bool isBuilt = build.buildState is not (BuildState.Prepare or BuildState.InBuild);
        if (build.IsFunctionBuilding)
        {
            if (HasPortal(build))
                SetBuildEffectActive(model, Portal, isBuilt, "");
            if (build.buildState == BuildState.InBuild)
                SetBuildEffectActive(model, ScaffoldOf(build), true, build.uid ?? "");
        }
        if (!isBuilt)
            return;
        model.Object.SetActive(true);
        if (build.IsFunctionBuilding)
            TellEntrance(build.buildTypeId, model);
    }

    static bool HasPortal(BuildData build) =>
        (BUILDING_NAME_ID)build.buildTypeId is not (BUILDING_NAME_ID.BN_FARM or BUILDING_NAME_ID.BN_YUANQITAN);

    static string ScaffoldOf(BuildData build) => $"{Scaffold}_{Math.Clamp(build.rowCount, 1, 4)}";

    static void TellEntrance(int buildTypeId, Transform model)
    {
        if (model.Find(PortalPoint) is { } entrance)
            MsgEvent.Broadcast(Event_Name.OnUpdateIndoorEnterPos, buildTypeId, entrance.Position);
    }
}
