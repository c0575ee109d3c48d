namespace Client;

/// <summary>Makes objects of the buildings' records, a few at a time.</summary>
public sealed class BuildingLoader : SingletonClass<BuildingLoader>
{
    /// <summary>Buildings appear at this height and sink to the ground.</summary>
    internal const float ArrivalHeight = 8;

    /// <summary>How many more may be on their way. Each that arrives, or does not, gives its place back.</summary>
    public int Free { get; set; } = 10;

    public int MostFree { get; set; } = 10;

    static SceneManager Scene => LuaHelper.GetSceneManager()!;

    static bool IsTemplateShown => Buildings.Instance.IsTemplateShown;

    public void ResetFree()
    {
        if (Free < 1 || Free > MostFree)
            Free = MostFree;
    }

    /// <summary>Begins with what waits, as far as there is room.</summary>
    public void LoadWaiting()
    {
        var store = BuildDataMgr.Instance;
        while (Free >= 1 && store.DequeueData() is { } build)
        {
            // a template shows its own decorations; others have been put into the box meanwhile
            if (IsTemplateShown && !build.IsFunctionBuilding || build.isStorage)
                continue;
            Free--;
            LoadBuild(build, null, false);
        }
        while (Free >= 1 && store.DequeueTemplateBuildData() is { } build)
        {
            Free--;
            LoadBuild(build, null, false);
            Util.CallMethod("Game.OnLoadTemplateBuildUpdate", null);
        }
    }

    /// <param name="callback">Gets the placed building; not called when none could be placed.</param>
    /// <param name="isInStorgeBuild">The player takes it out of the storage box.</param>
    public void LoadBuild(BuildData unitData, Action<Transform>? callback, bool isInStorgeBuild)
    {
        if (ModelRow.Find(unitData.modelId)?.Name is not { } name)
        {
            LogUtil.LogError("模型表找不到该模型ID：" + unitData.modelId);
            GiveUp(unitData, isInStorgeBuild);
            if (!isInStorgeBuild)
                BuildDataMgr.Instance.RemoveData(unitData.uid ?? "");
            Free++;
            return;
        }
        bool wasKept = IsKept(unitData);
        LoadModel(name, model =>
        {
            if (IsWanted(unitData, wasKept, isInStorgeBuild) && ModelRow.Find(unitData.modelId)?.Name == name)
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
            Free--;
            LoadBuild(unitData, callback, isInStorgeBuild);
        }, () => GiveUp(unitData, isInStorgeBuild));
    }

    /// <summary>Every load of a building ends here: whatever came of it, its place is free for the next one.</summary>
    internal void LoadModel(string name, Action<SceneObject> arrived, Action? missing = null) =>
        ModelLoad.Start(name, isWanted: static () => true, arrived, missing, ended: () => Free++);

    /// <summary>Whether one of the stores holds this very record.</summary>
    internal static bool IsKept(BuildData build)
    {
        var store = BuildDataMgr.Instance;
        string uid = build.uid ?? "";
        return store.TryGetData(uid, out var found) && found == build
            || store.TryGetTemplateBuildData(uid, out found) && found == build
            || store.TryGetPreCreateBuildData(uid, out found) && found == build;
    }

    /// <summary>Nothing could be placed: what came out of the box goes back there, and a new building can be chosen again.</summary>
    static void GiveUp(BuildData build, bool isFromBox)
    {
        if (!IsKept(build) || Buildings.Instance.Find(build.uid) != null)
            return;
        if (isFromBox)
            StorageBox.PutAway(build);
        else if (build.buildState == BuildState.Prepare)
            NewBuilding.Instance.OnCancelBuildUnit(build.uid ?? "", BuildState.Prepare);
    }

    /// <summary>
    /// The player may have left the school, visit another, or have chosen another building since the load began. While he watches a
    /// story or is on his way elsewhere there is nothing that he could place.
    /// </summary>
    static bool IsWanted(BuildData build, bool wasKept, bool isFromBox) =>
        build.isPayavisit
        || Scene.IsInOwnSchool && (!wasKept || IsKept(build)) && Buildings.Instance.Find(build.uid) == null
            && build.isStorage == isFromBox && !IsHiddenByTemplate(build)
            && !((Scene.isInStory || Scene.IsLoadingScene) && (isFromBox || build.buildState == BuildState.Prepare));

    /// <summary>A layout template shows decorations of its own in place of the player's.</summary>
    static bool IsHiddenByTemplate(BuildData build) =>
        IsTemplateShown && !build.IsFunctionBuilding && !build.isStorage && build.buildState != BuildState.Prepare
        && BuildDataMgr.Instance.TryGetData(build.uid ?? "", out var own) && own == build;

    static void PlaceBuild(SceneObject thing, BuildData build, Action<Transform>? callback, bool isInStorgeBuild)
    {
        var root = thing.Transform;
        root.SetParent(Buildings.Instance.Group.Transform);
        (root.LocalEuler, root.LocalScale) = (Vector3.Zero, build.scale);

        if (build.IsFunctionBuilding && IsTemplateShown
            && Util.CallMethod("SchoolLayoutTemplateCtrl.GetLayoutTemplateByFuncBuildType", build.uid, build.buildTypeId, null, build.gridIndex)
                is [{ } cell, { } rotation, ..])
            (build.gridIndex, build.rotationAngle) = (Convert.ToInt32(cell), Convert.ToInt32(rotation));
        if (build.IsDecoration && (build.buildState == BuildState.Prepare || isInStorgeBuild))
            PutInView(build, thing);

        root.Position = Buildings.PlaceOf(build) with { Y = ArrivalHeight };
        var model = root.ChildCount > 0 ? root.Child(0) : root;
        model.LocalEuler = model.LocalEuler with { Y = build.rotationAngle };
        BuildingEffects.ShowState(build, model);
        Buildings.Instance.Objects[build.uid ?? ""] = thing;
        if (build.IsDecoration && build.buildState != BuildState.Prepare)
        {
            var placed = thing.Add<BuildSnapUnit>();
            placed.Init(build);
            callback?.Invoke(root);
            if (isInStorgeBuild && placed.IsAlive())
                placed.CheckInitBuildInter(true);
            return;
        }
        HeadBuildInfoMgr.Instance.GetOrCreateHeadBuild(root, build);
        var unit = thing.Add<BuildSnapUnit>();
        unit.Init(build);
        if (build.IsFunctionBuilding && build.buildState == BuildState.Prepare)
            Buildings.Instance.Follow(build.uid ?? "");
        if (build.buildState == BuildState.Prepare || build.isStorage && SchoolLayoutEditorPanel.Instance.IsActive())
        {
            SchoolLayoutEditorPanel.Instance.SelectBuildModel = root;
            MsgEvent.Broadcast(Event_Name.OnChangeHeadBounchTipState, false);
            Util.CallMethod("CtrlManager.OpenStaticPanel", SchoolLayoutEditorPanel.Window);
            unit.ChangeBuildModelColor();
        }
        callback?.Invoke(root);
        BuildingNpcs.Instance.InitBuildNPC(build.buildTypeId, build.buildState, root);
    }

    /// <summary>A new decoration lands where the player looks, or beside it when something is there.</summary>
    static void PutInView(BuildData build, SceneObject thing)
    {
        var window = App.Form.Window;
        if (Camera.Main is { } camera)
        {
            var ray = camera.ToRay(new Vector2(window.Width, window.Height) / 2);
            if (Physics.Ray(ray.From, ray.Along, 10000, GameConst.GroundLayer, out var hit))
            {
                build.gridIndex = GridManager.Instance.GetGridIndexByPos(hit.Point, ModelPointAnchor.Center);
                build.gridIndex = FreePlace.Near(build, thing);
            }
        }
        var place = Buildings.PlaceOf(build);
        CameraController.Instance?.SetCameraMaxZoom(true);
        CameraController.Instance?.SetCameraPos(new Vector3(place.X - 59, 0, place.Z + 114), true);
    }
}
