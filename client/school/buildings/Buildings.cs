namespace Client;

/// <summary>
/// The objects of the buildings that stand in the scene: those of the own school, or of the one that is visited. Their records lie in
/// <see cref="BuildDataMgr"/>, under the same uids. The first child of each is its model.
/// </summary>
public sealed class Buildings : SingletonClass<Buildings>
{
    const string RestoreDecoration = "SimpleUnlitCutout";

    SceneObject? group;

    public Dictionary<string, SceneObject> Objects { get; } = [];

    /// <summary>The player tries another layout of his school, with decorations of its own.</summary>
    public bool IsTemplateShown { get; set; }

    /// <summary>Holds all buildings and outlives the scenes.</summary>
    public SceneObject Group => GameUtil.LastingRoot(ref group, GameConst.BuildGoGroupTag);

    /// <summary>The same, or nothing as long as no building has come.</summary>
    public SceneObject? PresentGroup => group.OrNull();

    public SceneObject? Find(string? uid) => Objects.GetValueOrDefault(uid ?? "").OrNull();

    public BuildSnapUnit? UnitOf(string? uid) => Find(uid)?.Get<BuildSnapUnit>();

    public BuildSnapUnit[] Units() =>
        [.. Objects.Values.Select(thing => thing.OrNull()?.Get<BuildSnapUnit>()).OfType<BuildSnapUnit>().Where(unit => unit.BuildData != null)];

    /// <summary>Takes the object away; record and view stay.</summary>
    public void TakeDown(string? uid)
    {
        if (Objects.Remove(uid ?? "", out var building))
            building.DestroyNow();
    }

    /// <summary>Takes away all that there is of a building.</summary>
    public void Remove(string uid)
    {
        TakeDown(uid);
        BuildDataMgr.Instance.RemoveData(uid);
        HeadBuildInfoMgr.Instance.RemoveHeadInfo(uid);
    }

    /// <summary>The building of a kind that has its place there for the server.</summary>
    public void RemoveAt(int tempId, int gridIndex)
    {
        if (BuildDataMgr.Instance.GetBuildDataDict().Values.FirstOrDefault(build => build.cusGridIndex == gridIndex && build.tempId == tempId) is { } build)
            Remove(build.uid ?? "");
    }

    /// <summary>Takes a building off the map; saving the layout makes it final, leaving brings it back.</summary>
    public void RemoveUntilSaved(string uid)
    {
        TakeDown(uid);
        BuildDataMgr.Instance.AddPreDeleteBuildData(uid);
        HeadBuildInfoMgr.Instance.RemoveHeadInfo(uid);
    }

    /// <summary>Takes the own buildings out of the scene, and nobody waits for visited ones any more.</summary>
    public void TakeDownOwn()
    {
        BuildDataMgr.Instance.ClearOtherData();
        foreach (var build in BuildDataMgr.Instance.GetBuildDataList())
            TakeDown(build.uid);
    }

    /// <summary>Takes all of them out of the scene, whoever they belong to.</summary>
    public void Clear() => GameUtil.DestroyAll(Objects);

    /// <summary>The scene goes, and with it the ground on which they stand.</summary>
    public void DestroyGroup()
    {
        Objects.Clear();
        PresentGroup?.DestroyNow();
    }

    /// <summary>The object goes on under another uid.</summary>
    public void Rename(string from, string to)
    {
        if (Objects.Remove(from, out var building))
            Objects[to] = building;
    }

    /// <summary>The new place counts as confirmed. The record is the caller's to change.</summary>
    public void Place(string uid, int gridIndex, int rotation, int rowCount, int columnCount, bool isResetColour)
    {
        if (Find(uid) is not { } building)
            return;
        building.Transform.Position = GridManager.Instance.GetWorldCenterPos(gridIndex, rowCount, columnCount, ModelPointAnchor.Center);
        Turn(building, rotation);
        if (building.Get<BuildSnapUnit>() is not { } unit)
            return;
        unit.Settle();
        unit.ClearIntersecting();
        unit.UpdateOldInfo(gridIndex, rotation);
        if (isResetColour)
            unit.ChangeModelColor(Colour.White, 0);
    }

    /// <summary>The camera goes to a building and stays with it.</summary>
    public void Follow(string uid)
    {
        if (Find(uid) is not { } building || !BuildDataMgr.Instance.TryGetData(uid, out var build))
            return;
        using var row = Tables.Row(build!.tempId, "BuildingTemplate");
        if (row == null)
            return;
        using var offset = row.Get<LuaTable>("szCameraOffset");
        GridManager.Instance.SetSelectBuildGo(building,
            new Vector3(offset.Number("x"), offset.Number("y"), offset.Number("z")), false, false, true);
    }

    public void Follow(int category, int type)
    {
        if (category == (int)BUILDING_CATEGORY.BC_FUNCTION_BUILDING && type == BuildData.LockedArea)
            LockedAreas.Instance.FollowCurrent();
        else if (BuildDataMgr.Instance.FindInTable(category, type) is { } build)
            Follow(build.uid ?? "");
    }

    /// <summary>Shows the buildings, and the names of the people in front of them, when the player comes back from inside one.</summary>
    public void ActiveBuildGos()
    {
        PresentGroup?.SetActive(true);
        foreach (var npc in PresentGroup?.AllBelow<NpcCombatCtrl>() ?? [])
        {
            if (HeadUnitInfoMgr.Instance.TryGetHeadInfo(npc.uuid, out var view))
                view.Show();
        }
    }

    /// <summary>Where its record says that it stands.</summary>
    public static Vector3 PlaceOf(BuildData build) =>
        GridManager.Instance.GetWorldCenterPos(build.gridIndex, build.rowCount, build.columCount, ModelPointAnchor.Center);

    /// <summary>The root never turns.</summary>
    public static void Turn(SceneObject building, int angle)
    {
        if (building.Transform.ChildCount > 0)
            building.Transform.Child(0).LocalEuler = building.Transform.Child(0).LocalEuler with { Y = angle };
    }

    /// <summary>What the player has still to place is grey.</summary>
    public static void RestoreShading(SceneObject building, BuildData build) =>
        Util.SetSceneObjectGray(building, false, build.IsDecoration ? RestoreDecoration : "");
}
