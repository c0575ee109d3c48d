namespace Client;

/// <summary>What the player has done to the layout when he leaves the editor: it is saved, or all is as before.</summary>
public static class LayoutChanges
{
    const float GridHeight = 0.1f;

    public static void SaveSchoolLayoutEditor()
    {
        PutDownHeld();
        NewBuilding.Instance.Drop();
        GridManager.Instance.ResetGridPosY(GridHeight);
        var removed = BuildDataMgr.Instance.GetPreDeleteBuildDataList();
        foreach (var build in removed.ToArray())
            Util.CallMethod("BuildingManager.OnDeleteDecorateBuild", build.cusGridIndex, build.tempId);
        removed.Clear();
        var moved = new List<BuildSnapUnit>();
        foreach (var unit in Buildings.Instance.Units())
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
        BuildingMoves.SendMoves(moved);
        // what stood in somebody's way may have gone
        Util.ResetAllWayWardPlayerAI(false);
    }

    public static void ExitSchoolLayoutEditor()
    {
        SchoolLayoutEditorPanel.Instance.ExitSave();
        GridManager.Instance.ResetGridPosY(GridHeight);
        foreach (var unit in Buildings.Instance.Units())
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
        NewBuilding.Instance.Drop();
        BringBackRemoved();
    }

    /// <summary>What was deleted in the editor and never saved.</summary>
    public static void BringBackRemoved()
    {
        var removed = BuildDataMgr.Instance.GetPreDeleteBuildDataList();
        foreach (var build in removed.ToArray())
        {
            // it may have been moved before it was taken away
            build.ReturnToOwnPlace();
            BuildingUpdates.OnUpdateBuildUnit(build);
        }
        removed.Clear();
    }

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
    static bool DropMisplaced(BuildSnapUnit unit)
    {
        if (!unit.isFroceCheck || unit.BuildData is not { IsDecoration: true } build)
            return false;
        StorageBox.PutAway(build);
        return true;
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
