namespace Client;

// What the player does to buildings on the map.
public sealed partial class HeadBuildInfoMgr
{
    /// <summary>Whether the map may hear of the player's touches.</summary>
    static bool IsMapTouched => !Stage.Current.IsTouchOnUI && GridManager.Instance.GetMapGrid?.IsDebugGridIndex != true && Scene.isEnterGame;

    static SceneManager Scene => LuaHelper.GetSceneManager()!;

    static bool IsLockedArea(BuildData? build) => build is { IsFunctionBuilding: true, buildTypeId: BuildData.LockedArea };

    /// <summary>A tap: outside the editor it opens what the building is for, in it the building is taken up.</summary>
    void OnSelectBuild(string uid, bool isInEditor)
    {
        var state = QVGlobalData.Instance;
        if (!IsMapTouched || state is { isEnableLayoutTemplateEditor: true, isEnableLayoutEditor: false })
            return;
        TryGetHeadInfo(uid, out var view);
        view?.ShowMenuByState();
        var build = FindRecord(uid, state.isEnableLayoutEditor);
        if (build == null || build.buildState == BuildState.Prepare || isInEditor)
            return;
        if (!state.isEnableLayoutEditor)
            Open(build, uid, view);
        else if (string.IsNullOrEmpty(state.editorBuildingUuid) && !IsLockedArea(build))
        {
            TakeUp(uid);
            SchoolLayoutEditorPanel.Instance.ShowEditorMenu();
        }
    }

    static BuildData? FindRecord(string uid, bool isWithTemplates)
    {
        var store = BuildDataMgr.Instance;
        return store.TryGetData(uid, out var build)
            || isWithTemplates && (store.TryGetTemplateBuildData(uid, out build) || store.TryGetPreCreateBuildData(uid, out build)) ? build : null;
    }

    static void Open(BuildData build, string uid, HeadBuildInfo? view)
    {
        bool isBuilt = build.buildState != BuildState.InBuild;
        if (isBuilt && Buildings.Instance.Find(uid) != null)
            Util.PlayHeadArrawAnim(E_UnitType.Building, uid, false);
        if (build.IsFarm)
        {
            if (view != null)
                Util.CallMethod("BuildingOperCtrlForLingTianCtrl.Open", build, view.mainView.Address, view.mainView.Id);
        }
        else if (IsLockedArea(build))
        {
            Util.CallMethod("Game.ShowAreaOpenTip", build.tempId);
            if (LockedAreas.Instance.GetCurLockUnopenArea() is { } area)
                Util.PlayHeadArrawAnim(E_UnitType.Building, area.Name, false);
        }
        else if (!isBuilt)
        {
            Util.CallMethod("Game.OnClickInBuilingModel", build);
        }
        else if (view != null && CameraController.Instance?.BPropeLook != true)
        {
            Util.CallMethod("Game.OnClickBuildModel", build.buildCategory, build.buildTypeId, view.mainView.Address, view.mainView.Id);
        }
    }

    static void OnLongPressBuild(BuildSnapUnit unit)
    {
        if (!IsMapTouched || !unit.IsAlive())
            return;
        if (IsLockedArea(unit.BuildData) || unit.BuildData is not { buildState: not BuildState.InBuild } build
            || Util.CallMethod("FunctionManager.IsOpenBuild") is not [true, ..]
            || Util.CallMethod("Game.IsOpenCusSchoolLayoutTemplate") is not [true, ..])
        {
            unit.IsEnableEditor = false;
            GridManager.Instance.EndBuildEditor();
            return;
        }
        TakeUp(build.uid ?? "");
        Util.CallMethod("CtrlManager.OpenStaticPanel", SchoolLayoutEditorPanel.Window);
    }

    static void TakeUp(string uid)
    {
        QVGlobalData.Instance.editorBuildingUuid = uid;
        if (Buildings.Instance.Find(uid) is { } building)
            SchoolLayoutEditorPanel.Instance.SelectBuildModel = building.Transform;
    }

    void OnChangeBuildPos(string uid)
    {
        if (Stage.Current.IsTouchOnUI)
            return;
        if (TryGetHeadInfo(uid, out var view))
            view.ShowMenuByState();
        GridManager.Instance.ResetSelectBuildGo();
    }

    /// <summary>Decorations have shown their views only for the editor.</summary>
    void OnExitSchoolLayoutMenu()
    {
        foreach (string uid in buildInfoDict.Where(entry => entry.Value.TempBuildData is { IsDecoration: true }).Select(entry => entry.Key).ToArray())
            RemoveHeadInfo(uid);
    }

    void OnMoveSelectBuild(string uid)
    {
        if (TryGetHeadInfo(uid, out var view))
            view.DisableEditorMenu(false);
    }

    void OnTouchEnd(string uid, bool isInEditor)
    {
        if (isInEditor && QVGlobalData.Instance.isEnableLayoutEditor && TryGetHeadInfo(uid, out var view))
            view.EnableEditorMenu("");
    }
}
