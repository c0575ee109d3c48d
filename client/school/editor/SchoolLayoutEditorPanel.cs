namespace Client;

/// <summary>
/// The host's side of the layout editor. Whoever wants a building edited puts it into <see cref="SelectBuildModel"/> and calls
/// <see cref="ShowEditorMenu"/>. While the whole layout is edited, confirmed places wait to be saved; otherwise each is sent at once.
/// </summary>
[LuaBound]
public sealed partial class SchoolLayoutEditorPanel
{
    internal const string Window = "UI/BuildingMain/SchoolLayoutEditorCtrl";

    const string SlopeName = "xiepo_collider";
    const int OverlapTip = 4902;

    static SchoolLayoutEditorPanel? instance;

    bool m_isActive;
    BuildSnapUnit? m_selectBuildSnapUnit;
    Transform? m_selectBuildModel;
    BuildTerrainTrigger? slope;

    /// <summary>The place in the storage box of the building that was taken out last; 0 for none.</summary>
    public int selectPlaceOldIndex;

    static SchoolLayoutEditorPanel() => App.OnReset(() => instance = null);

    public static SchoolLayoutEditorPanel Instance => instance ??= new SchoolLayoutEditorPanel();

    /// <summary>The building in the player's hand, or nothing.</summary>
    public BuildSnapUnit? SelectBuildSnapUnit { get => m_selectBuildSnapUnit.OrNull(); set => m_selectBuildSnapUnit = value; }

    /// <summary>The building to select next.</summary>
    public Transform? SelectBuildModel { get => m_selectBuildModel.OrNull(); set => m_selectBuildModel = value; }

    /// <summary>Whether the whole school is being arranged.</summary>
    public bool IsActive() => m_isActive;

    /// <summary>Opens the editor for the whole school.</summary>
    public void Show()
    {
        m_isActive = true;
        MsgEvent.Broadcast(Event_Name.OnChangeHeadBounchTipState, false);
        EnableSchoolLayoutEditor(true);
        GridManager.Instance.ShowGrid();
        UpdateStorgeBoxCount(BuildDataMgr.Instance.GetStorageBoxCount());
        if (SelectBuildModel != null)
            ShowEditorMenu();
    }

    /// <summary>Closes the editor.</summary>
    /// <param name="isResetFollw">The camera lets go of the building too.</param>
    public void Hide(bool isResetFollw)
    {
        DropWall();
        EnableSchoolLayoutEditor(false);
        HideEditorMenu(isResetFollw);
        MsgEvent.Broadcast(Event_Name.OnExitSchoolLayoutMenu);
        // nobody else brings back the buttons over the buildings; a layout template keeps them hidden
        if (!QVGlobalData.Instance.isEnableLayoutTemplateEditor)
            MsgEvent.Broadcast(Event_Name.OnChangeHeadBounchTipState, true);
        if (CameraController.Instance is { IsOtherCameraData: true } rig)
            rig.DisableOtherCameraData();
        GridManager.Instance.EndBuildEditor();
        if (slope.IsAlive())
            slope.Enabled = false;
        Forget();
    }

    /// <summary>Nothing is edited any more; what was has gone with the school.</summary>
    internal void Forget() =>
        (slope, m_isActive, selectPlaceOldIndex, SelectBuildSnapUnit, SelectBuildModel) = (null, false, 0, null, null);

    /// <summary>Takes up the building that was handed to the editor. A new house that fits is confirmed at once.</summary>
    public void ShowEditorMenu()
    {
        if (SelectBuildModel is not { } model)
        {
            Util.CallMethod("CtrlManager.HideStaticPanel", Window);
            return;
        }
        if (SelectBuildSnapUnit is { } previous && previous.Transform != model)
        {
            // giving up an unplaced building closes the editor and forgets the next one
            bool wasActive = m_isActive;
            CancelPlaceBuild();
            (SelectBuildSnapUnit, SelectBuildModel) = (null, model);
            if (wasActive && !m_isActive)
            {
                Show();
                return;
            }
        }
        Util.ChangeAllBuildGoLayer("Default", model);
        if (model.Object.Get<BuildSnapUnit>() is not { BuildData: { } build } unit)
            return;
        SelectBuildSnapUnit = unit;
        unit.IsEnableEditor = true;
        GridManager.Instance.SetSelectBuildGo(model.Object, isShowGird: true, isEnableFollow: false);
        if (build.IsFunctionBuilding && build.buildState == BuildState.Prepare && !unit.IsIntersecting)
        {
            unit.IsEnableEditor = false;
            MsgEvent.Broadcast(Event_Name.SureBuildUnit, build.uid ?? "", BuildState.Prepare, true);
            Util.CallMethod("CtrlManager.HideStaticPanel", Window);
            MsgEvent.Broadcast(Event_Name.OnChangeHeadBounchTipState, true);
            return;
        }
        UpdateStorgeBoxCount(BuildDataMgr.Instance.GetStorageBoxCount() - (build.isStorage ? 1 : 0));
        ShowOperations(build, model);
        WatchSlope();
    }

    /// <summary>Takes the menu away from over the building.</summary>
    /// <param name="isResetFollw">The camera lets go of the building too.</param>
    public void HideEditorMenu(bool isResetFollw)
    {
        if (SelectBuildSnapUnit is { } unit)
        {
            unit.HideRefGrid();
            unit.IsEnableEditor = false;
            string uid = unit.UUID ?? "";
            if (HeadBuildInfoMgr.Instance.TryGetHeadInfo(uid, out var view))
            {
                view.DisableEditorMenu(isResetFollw);
                if (isResetFollw && unit.BuildData is { IsDecoration: true })
                    HeadBuildInfoMgr.Instance.RemoveHeadInfo(uid);
            }
        }
        if (isResetFollw)
            CameraController.Instance?.ResetForceFollowInfo();
        else
            CameraController.Instance?.SetForceFoolowState(false);
        Util.ChangeAllBuildGoLayer(GameConst.BuildUnitTag, null);
        Util.CallMethod("SchoolLayoutEditorCtrl.HideEditorMenu", null);
    }

    /// <summary>Shows in the editor how many buildings lie in the box.</summary>
    public void UpdateStorgeBoxCount(int count)
    {
        if (m_isActive)
            Util.CallMethod("SchoolLayoutEditorCtrl.UpdateStorgeBoxCount", count);
    }

    void ShowOperations(BuildData build, Transform model)
    {
        string tip = Util.CallMethod("GameUtils.GetTextTemplateContent", OverlapTip) is [string text, ..] ? text : "";
        string uid = build.uid ?? "";
        if (!HeadBuildInfoMgr.Instance.TryGetHeadInfo(uid, out var view))
        {
            if (!build.IsDecoration || !HeadBuildInfoMgr.Instance.TryGetDecorateHeadInfo(uid, model, build, out view))
                return;
            if (build.buildState != BuildState.Prepare)
                view.HideHeadName();
        }
        view.EnableEditorMenu(tip);
        // above the views of its neighbours
        view.mainView.Parent?.Add(view.mainView);
    }

    void WatchSlope()
    {
        slope = slope.OrNull() ?? World.Find(SlopeName)?.Get<BuildTerrainTrigger>();
        if (slope != null)
            slope.Enabled = true;
    }

    static void EnableSchoolLayoutEditor(bool isEnable)
    {
        QVGlobalData.Instance.isEnableLayoutEditor = isEnable;
        if (!isEnable)
            QVGlobalData.Instance.editorBuildingUuid = "";
        ShowPeople(isGrey: isEnable);
    }

    /// <summary>The people of the scene are grey while buildings are moved.</summary>
    static void ShowPeople(bool isGrey)
    {
        var group = LuaHelper.GetSpawnerManager()?.npcGroup.OrNull()?.Transform;
        var shader = group == null ? null : LuaHelper.GetResManager()!.LoadShader(isGrey ? "RoleGray" : "SimpleUnlitCutout");
        var look = new Overrides();
        look.Set("_Color", Colour.White);
        for (int i = 0; i < group?.ChildCount; i++)
        {
            var person = group.Child(i).Object;
            if (!person.Active || person.Get<NpcCombatCtrl>() is not { unitData.objectType: E_ObjectType.Npc })
                continue;
            foreach (var view in person.AllBelow<ModelView>(inactive: true).Where(view => view.Object.Tag == GameConst.FxTag))
            {
                view.Overrides = look;
                foreach (var material in view.Materials)
                    material.Shader = shader;
            }
        }
    }
}
