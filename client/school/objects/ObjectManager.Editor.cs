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
        (build.gridIndex, build.rotationAngle) = (row.Get<int>("nGridIndex"), row.Get<int>("nRotationAngle"));
        BuildDataMgr.Instance.AddData(TempBuild, build);
        QVGlobalData.Instance.editorBuildingUuid = TempBuild;
        LoadBuild(build, null, false);
    }

    /// <summary>Takes a building out of the storage box and lets the player place it.</summary>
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
        build.gridIndex = row.Get<int>("nGridIndex");
        LoadBuild(build, root =>
        {
            // another one has been taken out since, or the player has left the editor
            if (panel.selectPlaceOldIndex != place)
                PutAway(build, place);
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
        foreach (var unit in SnapUnits())
        {
            if (unit.IsIntersecting || unit.IsEnableEditor)
            {
                unit.ChangeModelColor(Colour.White, 0);
                if (DropMisplaced(unit))
                    continue;
            }
            if (unit.IsPlaceInfoChange(true))
            {
                SceneMgr.ReqUpdateBuildingMove(unit.TempId, unit.InitOldGridIndex, unit.GridIndex, unit.RotationAngle);
                unit.UpdateOldInfo(unit.GridIndex, unit.RotationAngle);
            }
            unit.ClearIntersecting();
        }
    }

    public void ExitSchoolLayoutEditor()
    {
        SchoolLayoutEditorPanel.Instance.ExitSave();
        GridManager.Instance.ResetGridPosY(GridHeight);
        foreach (var unit in SnapUnits())
        {
            bool isTinted = unit.IsIntersecting || unit.IsEnableEditor;
            if (unit.IsPlaceInfoChange(false))
            {
                unit.RestoreInitPlaceInfo();
                isTinted = true;
            }
            if (isTinted)
                unit.ChangeModelColor(Colour.White, 0);
            unit.ClearIntersecting();
            DropMisplaced(unit);
        }
        ClearPreBuildingTempData();
        var removed = BuildDataMgr.Instance.GetPreDeleteBuildDataList();
        foreach (var build in removed.ToArray())
            OnUpdateBuildUnit(build);
        removed.Clear();
    }

    void ClearPreBuildingTempData()
    {
        m_preBuildId = 0;
        RemoveBuildingGoByUid(TempBuild);
    }

    BuildSnapUnit[] SnapUnits() =>
        [.. m_buildUnitGoDict.Values.Select(thing => thing.OrNull()?.Get<BuildSnapUnit>()).OfType<BuildSnapUnit>().Where(unit => unit.BuildData != null)];

    /// <summary>A decoration from the box that never found a free place goes back there.</summary>
    bool DropMisplaced(BuildSnapUnit unit)
    {
        if (!unit.isFroceCheck || unit.BuildData is not { IsDecoration: true } build)
            return false;
        int place = SchoolLayoutEditorPanel.Instance.selectPlaceOldIndex;
        PutAway(build, place != 0 ? place : BuildDataMgr.Instance.GetStorageBuildMinIndex());
        return true;
    }

    /// <summary>Back into the storage box, of which the server has never seen it leave.</summary>
    void PutAway(BuildData build, int place)
    {
        (build.isStorage, build.gridIndex) = (true, place);
        HeadBuildInfoMgr.Instance.RemoveHeadInfo(build.uid ?? "");
        if (m_buildUnitGoDict.Remove(build.uid ?? "", out var building))
            building.DestroyNow();
    }

    /// <summary>What the player still holds from the storage box stays where it is, if it can: the server must hear of it as of any other.</summary>
    static void PutDownHeld()
    {
        var panel = SchoolLayoutEditorPanel.Instance;
        if (panel.SelectBuildSnapUnit is not { BuildData.isStorage: true, isFroceCheck: false } unit)
            return;
        if (unit.IsCanPlace())
            panel.SurePlaceBuild(isGrayed: false);
        else
            panel.CancelPlaceBuild();
    }
}
