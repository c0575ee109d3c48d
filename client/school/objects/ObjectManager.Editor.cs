namespace Client;

/// <summary>A building that the player is about to make, the storage box, and the end of the layout editor.</summary>
public sealed partial class ObjectManager
{
    const float GridHeight = 0.1f;

    /// <summary>Shows a new building for the player to place. Asking for the same one again changes nothing.</summary>
    public void AddTempBuildUnit(int buildId)
    {
        if (buildId == m_preBuildId)
            return;
        using var row = DataTableMgr.GetData(buildId, "BuildingTemplate");
        if (row == null)
        {
            LogUtil.LogError($"There is no building {buildId} in the table \"BuildingTemplate\"");
            return;
        }
        if (BuildDataMgr.Instance.ContainsData(TempBuild))
            RemoveBuildingGoByUid(TempBuild);
        m_preBuildId = buildId;
        var build = new BuildData { uid = TempBuild, tempId = (uint)buildId, buildState = BuildState.Prepare };
        build.ReadTemplate(row);
        (build.gridIndex, build.rotationAngle) = (row.Whole("nGridIndex"), row.Whole("nRotationAngle"));
        if (build.IsFunctionBuilding)
            build.gridIndex = FreeCellNear(build);
        BuildDataMgr.Instance.AddData(TempBuild, build);
        QVGlobalData.Instance.editorBuildingUuid = TempBuild;
        LoadBuild(build, null, false);
    }

    /// <summary>One building of a kind comes out of the box, and the player says where it goes.</summary>
    public void PlaceStorageBoxBuild(uint tempId)
    {
        // a cell of the map: it is on its way out already
        if (BuildDataMgr.Instance.GetStorageBoxBuildById((int)tempId) is not { gridIndex: <= BuildData.StoredFrom } build)
            return;
        using var row = DataTableMgr.GetData(build.tempId, "BuildingTemplate");
        if (row == null)
            return;
        var panel = SchoolLayoutEditorPanel.Instance;
        int place = panel.selectPlaceOldIndex = build.gridIndex;
        build.gridIndex = row.Whole("nGridIndex");
        LoadBuild(build, root =>
        {
            // another one has been taken out since, or the player has left the editor
            if (panel.selectPlaceOldIndex != place)
                PutAway(build);
            else if (root.Object.Get<BuildSnapUnit>() is { } unit && build.isStorage && panel.IsActive())
            {
                panel.SelectBuildModel = root;
                panel.ShowEditorMenu();
                unit.ChangeBuildModelColor();
                unit.CheckInitBuildInter(true);
            }
            Util.CallMethod("SchoolLayoutEditorCtrl.HideStorageView", null);
        }, true);
    }

    public void SaveSchoolLayoutEditor()
    {
        PutDownHeld();
        ClearPreBuildingTempData();
        GridManager.Instance.ResetGridPosY(GridHeight);
        var removed = BuildDataMgr.Instance.GetPreDeleteBuildDataList();
        foreach (var build in removed.ToArray())
            Util.CallMethod("BuildingManager.OnDeleteDecorateBuild", build.cusGridIndex, build.tempId);
        removed.Clear();
        var moved = new List<BuildSnapUnit>();
        foreach (var unit in SnapUnits())
        {
            if (unit.IsIntersecting || unit.IsEnableEditor)
            {
                unit.ChangeModelColor(Colour.White, 0);
                if (DropMisplaced(unit))
                    continue;
            }
            if (IsMoved(unit, isSaving: true))
                moved.Add(unit);
        }
        SendMoves(moved);
        // what stood in somebody's way may have gone
        Util.ResetAllWayWardPlayerAI(false);
    }

    public void ExitSchoolLayoutEditor()
    {
        SchoolLayoutEditorPanel.Instance.ExitSave();
        GridManager.Instance.ResetGridPosY(GridHeight);
        foreach (var unit in SnapUnits())
        {
            bool isTinted = unit.IsIntersecting || unit.IsEnableEditor;
            if (IsMoved(unit, isSaving: false))
            {
                unit.RestoreInitPlaceInfo();
                isTinted = true;
            }
            if (isTinted)
                unit.ChangeModelColor(Colour.White, 0);
            DropMisplaced(unit);
        }
        ClearPreBuildingTempData();
        BringBackRemoved();
    }

    /// <summary>What was deleted in the editor and never saved.</summary>
    [LuaHidden]
    public void BringBackRemoved()
    {
        var removed = BuildDataMgr.Instance.GetPreDeleteBuildDataList();
        foreach (var build in removed.ToArray())
        {
            // it may have been moved before it was taken away
            build.ReturnToOwnPlace();
            OnUpdateBuildUnit(build);
        }
        removed.Clear();
    }

    void ClearPreBuildingTempData()
    {
        m_preBuildId = 0;
        RemoveBuildingGoByUid(TempBuild);
    }

    BuildSnapUnit[] SnapUnits() =>
        [.. m_buildUnitGoDict.Values.Select(thing => thing.OrNull()?.Get<BuildSnapUnit>()).OfType<BuildSnapUnit>().Where(unit => unit.BuildData != null)];

    /// <summary>What overlaps something goes back first, to where the player has confirmed it last, which may be a new place too.</summary>
    static bool IsMoved(BuildSnapUnit unit, bool isSaving)
    {
        if (unit.IsIntersecting)
        {
            unit.IsPlaceInfoChange(isSaving);
            unit.ClearIntersecting();
        }
        return unit.IsPlaceInfoChange(isSaving);
    }

    /// <summary>A decoration from the box that never found a free place goes back there.</summary>
    bool DropMisplaced(BuildSnapUnit unit)
    {
        if (!unit.isFroceCheck || unit.BuildData is not { IsDecoration: true } build)
            return false;
        PutAway(build);
        return true;
    }

    /// <summary>Back into the storage box, of which the server has never seen it leave.</summary>
    internal void PutAway(BuildData build)
    {
        build.isStorage = true;
        build.ReturnToOwnPlace();
        HeadBuildInfoMgr.Instance.RemoveHeadInfo(build.uid ?? "");
        if (m_buildUnitGoDict.Remove(build.uid ?? "", out var building))
            building.DestroyNow();
    }

    /// <summary>
    /// What the player still holds stays where it is, if it can: the server must hear of a new building, one from the storage
    /// box and a row of walls as of any other.
    /// </summary>
    static void PutDownHeld()
    {
        var panel = SchoolLayoutEditorPanel.Instance;
        if (panel.SelectBuildSnapUnit is not { BuildData: { } build } unit)
            return;
        if (!build.isStorage && build is not ({ buildState: BuildState.Prepare } or { buildTypeId: BuildData.WallGroup }))
            return;
        if (unit.IsCanPlace())
            panel.SurePlaceBuild(isGrayed: false);
        else if (build.isStorage)
            panel.CancelPlaceBuild();
    }
}
