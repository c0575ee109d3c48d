namespace Client;

/// <summary>
/// Other arrangements of the whole school, which the player looks at before he takes one over. A template leads the school's
/// own houses to other places and brings decorations of its own.
/// </summary>
static partial class Util
{
    const string PlaceOfHouse = "SchoolLayoutTemplateCtrl.GetLayoutTemplateByFuncBuildType";
    const float GridHeight = 0.1f;

    /// <summary>While a layout is on trial, buildings are not clicked.</summary>
    [LuaBound]
    public static void ShowSchoolTemplateLayout(bool isShow)
    {
        QVGlobalData.Instance.isEnableLayoutTemplateEditor = isShow;
        if (!isShow)
            GridManager.Instance.EndBuildEditor();
        MsgEvent.Broadcast(Event_Name.OnChangeHeadBounchTipState, !isShow);
    }

    /// <summary>Lays a template over the school. Houses for which it has no place stay where they are.</summary>
    [LuaBound]
    public static void LoadTemplateLayoutBuild(LuaTable? templateLayoutTb, int layoutType)
    {
        if (templateLayoutTb == null)
            return;
        using (templateLayoutTb)
        {
            DropTemplate();
            var houses = OwnBuildings().Where(build => build.IsFunctionBuilding).ToList();
            foreach (var decoration in OwnBuildings().Where(build => !build.IsFunctionBuilding && build.buildState != BuildState.Prepare))
                Buildings.Instance.Find(decoration.uid)?.SetActive(false);
            foreach (var entry in templateLayoutTb.ToArray()?.OfType<LuaTable>() ?? [])
            {
                if (entry.Whole("buildCategory") != (int)BUILDING_CATEGORY.BC_FUNCTION_BUILDING)
                {
                    AddTemplateDecoration(entry);
                    continue;
                }
                using (entry)
                    MoveHouse(houses, entry, layoutType);
            }
        }
    }

    /// <summary>Drops the template: the school is as the player has arranged it.</summary>
    [LuaBound]
    public static void RestoringCustomeBuildLayout()
    {
        DropTemplate();
        Buildings.Instance.IsTemplateShown = false;
        RestoreBox();
        foreach (var build in OwnBuildings().ToArray())
        {
            if (build.IsFunctionBuilding)
            {
                build.ReturnToOwnPlace();
                Place(build, build.gridIndex, build.rotationAngle);
            }
            else if (Buildings.Instance.Find(build.uid) is { } decoration)
            {
                decoration.SetActive(true);
            }
            else
            {
                BuildDataMgr.Instance.EnqueueData(build);
            }
        }
        LayoutChanges.BringBackRemoved();
    }

    /// <summary>Leaves the editor unsaved while a template is shown: the template is whole again.</summary>
    [LuaBound]
    public static void ExitSchoolLayoutEditorByTemplate(LuaTable? templateLayoutTb, int layoutType)
    {
        if (templateLayoutTb == null)
            return;
        using (templateLayoutTb)
        {
            SchoolLayoutEditorPanel.Instance.ExitSave();
            foreach (var house in OwnBuildings().Where(build => build.IsFunctionBuilding).ToArray())
            {
                if (CallMethod(PlaceOfHouse, house.uid, house.buildTypeId, layoutType) is [{ } cell, { } rotation, ..])
                    Place(house, Convert.ToInt32(cell), Convert.ToInt32(rotation));
            }
            var store = BuildDataMgr.Instance;
            Drop(store.GetPreCreateTemplateBuildDataList());
            store.ClearPreCreateBuildDataList();
            RestoreBox();
            LayoutChanges.BringBackRemoved();

            var standing = store.GetTemplateBuildDataList().ToArray();
            foreach (var decoration in standing)
                Place(decoration, decoration.gridIndex, decoration.rotationAngle);
            foreach (var entry in templateLayoutTb.ToArray()?.OfType<LuaTable>() ?? [])
            {
                var (id, cell) = ((uint)entry.Whole("tempId"), entry.Whole("gridIndex"));
                if (entry.Whole("buildCategory") == (int)BUILDING_CATEGORY.BC_DECORATE_BUILDING
                    && !Array.Exists(standing, build => build.tempId == id && build.gridIndex == cell))
                    AddTemplateDecoration(entry);
                else
                    entry.Dispose();
            }
            GridManager.Instance.ResetGridPosY(GridHeight);
        }
    }

    /// <summary>Buildings that overlap others go back to where they were.</summary>
    [LuaBound]
    public static void ResetBuildMoveState()
    {
        var overlapping = Buildings.Instance.Objects.Values.Select(thing => thing.OrNull()?.Get<BuildSnapUnit>())
            .Where(unit => unit?.IsIntersecting == true).ToArray();
        foreach (var unit in overlapping)
            unit!.ChangeModelColor(Colour.White, 0);
        // whoever hears this may take a building away
        foreach (var build in overlapping.Select(unit => unit!.BuildData).OfType<BuildData>().ToArray())
            MsgEvent.Broadcast(Event_Name.CancelBuildUnit, build.uid ?? "", build.buildState);
        GridManager.Instance.ResetGridPosY(GridHeight);
    }

    /// <summary>What stands in the school for good: nothing from the box, no wasteland, nothing that is still being chosen.</summary>
    static IEnumerable<BuildData> OwnBuildings() => BuildDataMgr.Instance.GetBuildDataDict().Values
        .Where(build => !build.isStorage && !build.isPayavisit && build.buildTypeId > 0 && build.buildState != BuildState.Prepare);

    /// <summary>Nothing that was taken out of the storage box meanwhile has been saved.</summary>
    static void RestoreBox()
    {
        foreach (var build in BuildDataMgr.Instance.GetBuildDataDict().Values.Where(build => build.cusGridIndex <= BuildData.StoredFrom).ToArray())
            StorageBox.PutAway(build);
    }

    static void MoveHouse(List<BuildData> houses, LuaTable entry, int layoutType)
    {
        int type = entry.Whole("buildTypeId");
        if (houses.Find(build => build.buildTypeId == type) is not { } house)
            return;
        houses.Remove(house);
        (house.gridIndex, house.rotationAngle) =
            house.IsFarm && CallMethod(PlaceOfHouse, house.uid, type, layoutType, house.cusGridIndex) is [{ } cell, { } rotation, ..]
                ? (Convert.ToInt32(cell), Convert.ToInt32(rotation))
                : (entry.Whole("gridIndex"), entry.Whole("rotationAngle"));
        Place(house, house.gridIndex, house.rotationAngle);
    }

    static void AddTemplateDecoration(LuaTable entry) =>
        LoadTemplateBuildDetail(entry, Tables.Row(entry.Whole("tempId"), "BuildingTemplate"));

    static void Place(BuildData build, int cell, int rotation) =>
        Buildings.Instance.Place(build.uid ?? "", cell, rotation, build.rowCount, build.columCount, true);

    /// <summary>Without decorations of a template nothing goes, not even what the player has placed meanwhile.</summary>
    static void DropTemplate()
    {
        var store = BuildDataMgr.Instance;
        if (store.GetTemplateBuildDataList().Count == 0)
            return;
        Drop(store.GetTemplateBuildDataList());
        Drop(store.GetPreCreateTemplateBuildDataList());
        store.ClearTemplateBuildData();
    }

    static void Drop(List<BuildData> records)
    {
        foreach (var build in records.ToArray())
        {
            Buildings.Instance.Remove(build.uid ?? "");
            BuildData.ReclaimObject(build);
        }
    }
}
