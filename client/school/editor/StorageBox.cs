namespace Client;

/// <summary>
/// Buildings that the player has put away. On its way out one is still in the box for the server, until its place is confirmed; the
/// editor puts buildings in (<see cref="SchoolLayoutEditorPanel.StorageCurBuildingToBox"/>).
/// </summary>
public static class StorageBox
{
    /// <summary>Takes a building out and lets the player place it.</summary>
    public static void PlaceStorageBoxBuild(uint tempId)
    {
        // a cell of the map: it is on its way out already
        if (BuildDataMgr.Instance.GetStorageBoxBuildById((int)tempId) is not { gridIndex: <= BuildData.StoredFrom } build)
            return;
        using var row = Tables.Row(build.tempId, "BuildingTemplate");
        if (row == null)
            return;
        var panel = SchoolLayoutEditorPanel.Instance;
        int place = panel.selectPlaceOldIndex = build.gridIndex;
        build.gridIndex = row.Whole("nGridIndex");
        BuildingLoader.Instance.LoadBuild(build, root =>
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

    /// <summary>It stands on the map from now on.</summary>
    public static void PutDown(BuildData build, BuildSnapUnit unit)
    {
        build.isStorage = false;
        unit.isFroceCheck = false;
        NewBuilding.TakePlace(build, unit);
        unit.UpdateOldInfo(build.gridIndex, build.rotationAngle);
        Buildings.RestoreShading(unit.Object, build);
    }

    /// <summary>Back into the box, of which the server has never seen it leave.</summary>
    public static void PutAway(BuildData build)
    {
        build.isStorage = true;
        build.ReturnToOwnPlace();
        HeadBuildInfoMgr.Instance.RemoveHeadInfo(build.uid ?? "");
        Buildings.Instance.TakeDown(build.uid);
    }
}
