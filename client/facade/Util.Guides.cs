namespace Client;

/// <summary>Arrows over what a guide speaks of, and the views that the scripts hang their own hints on.</summary>
static partial class Util
{
    const string AreaName = "LockUnopenArea";

    /// <summary>Shows the arrow over a target, and gives the view that it belongs to.</summary>
    /// <param name="arrowPath">See <see cref="Show3DGuideArrow"/>.</param>
    [LuaBound]
    public static UIComponent? Get3DGuideArrowHead(string? arrowPath) => Show3DGuideArrow(arrowPath, true);

    /// <summary>The view over a target, or nothing. Only somebody's arrow starts or stops by it.</summary>
    /// <param name="arrowPath">
    /// Fields between commas; the first is the scripts' own. "…,1,category,type" means a building, "…,0,cell" a locked area,
    /// "…,2,template" somebody in the scene.
    /// </param>
    [LuaBound]
    public static UIComponent? Show3DGuideArrow(string? arrowPath, bool isShow)
    {
        if (string.IsNullOrEmpty(arrowPath))
            return null;
        try
        {
            string[] fields = arrowPath.Split(',');
            return fields[1] switch
            {
                "0" => ViewOfArea(int.Parse(fields[2])),
                "1" => GetBuildModelHeadView(int.Parse(fields[2]), int.Parse(fields[3])),
                "2" => PointAtNpc(int.Parse(fields[2]), isShow),
                _ => null,
            };
        }
        catch (Exception error) when (error is FormatException or OverflowException or IndexOutOfRangeException)
        {
            LogError("Show3DGuideArrorw:" + error.Message);
            return null;
        }
    }

    /// <summary>What stands over the first building of a kind.</summary>
    /// <param name="buildCategory">A number of BUILDING_CATEGORY.</param>
    /// <param name="nameId">A number of BUILDING_NAME_ID.</param>
    [LuaBound]
    public static UIComponent? GetBuildModelHeadView(int buildCategory, int nameId) => ViewOf(FindBuilding(buildCategory, nameId)?.UUID);

    /// <summary>Points at a building, or at the piece of wasteland whose turn it is.</summary>
    /// <param name="isShow">Changes nothing: the arrow stops when the player touches the building.</param>
    /// <param name="nameId">A number of BUILDING_NAME_ID, or −1 for wasteland.</param>
    [LuaBound]
    public static void Show3DGuideArrowByType(int buildCategory, int nameId, bool isShow)
    {
        var (target, uid) = buildCategory == (int)BUILDING_CATEGORY.BC_FUNCTION_BUILDING && nameId == BuildData.LockedArea
            && LockedAreas.Instance.GetCurLockUnopenArea() is { } area
                ? (area, area.Name)
                : FindBuilding(buildCategory, nameId) is { } unit ? (unit.Object, unit.UUID) : default;
        if (target == null)
            return;
        PlayHeadArrawAnim(E_UnitType.Building, uid ?? "", true);
        Set3DGuideHandActive(target.Transform, false, true);
    }

    /// <summary>Points at somebody in the scene, whom the camera may follow.</summary>
    [LuaBound]
    public static void Show3DGuideByNpcTempId(int tempId, bool isFollow, float followOffsetX, float followOffsetY, float followOffsetZ,
        bool isPlayArrawAnim)
    {
        if (FindNpc(tempId) is not { Transform.ChildCount: > 0 } npc)
            return;
        var model = npc.Transform.Child(0);
        PlayHeadArrawAnim(E_UnitType.Npc, npc.uuid, isPlayArrawAnim);
        Set3DGuideHandActive(model, false, true);
        if (isFollow)
            CameraController.Instance?.SetFollowTarget(model, new Vector3(followOffsetX, followOffsetY, followOffsetZ), false, ConsiderAxis.None);
    }

    public static void PlayHeadArrawAnim(E_UnitType unitType, string uuid, bool isPlay)
    {
        if (unitType == E_UnitType.Npc && HeadUnitInfoMgr.Instance.TryGetHeadInfo(uuid, out var unit))
        {
            if (isPlay)
                unit.PlayArrowAnim();
            else
                unit.StopArrowAnim();
        }
        else if (unitType == E_UnitType.Building && HeadBuildInfoMgr.Instance.TryGetHeadInfo(uuid, out var building))
        {
            if (isPlay)
                building.PlayArrowAnim();
            else
                building.StopArrowAnim();
        }
    }

    /// <param name="isActive">Changes nothing.</param>
    public static void Set3DGuideHandActive(Transform? modelTran, bool isActive, bool isPlayShakeAnim)
    {
        if (isPlayShakeAnim && modelTran.OrNull() is { ChildCount: > 0 } model)
            model.Child(0).Object.Get<Animator>()?.Fire("rShake");
    }

    static UIComponent? ViewOf(string? uid) => uid != null && HeadBuildInfoMgr.Instance.TryGetHeadInfo(uid, out var view) ? view.mainView : null;

    static UIComponent? ViewOfArea(int gridIndex)
    {
        var group = Buildings.Instance.Group.Transform;
        for (int i = 0; i < group.ChildCount; i++)
        {
            var area = group.Child(i);
            if (area.Name.Contains(AreaName, StringComparison.Ordinal)
                && area.Object.Get<BuildSnapUnit>()?.BuildData is { } build && build.gridIndex == gridIndex)
                return ViewOf(build.uid);
        }
        return null;
    }

    static UIComponent? PointAtNpc(int tempId, bool isShow)
    {
        if (FindNpc(tempId) is not { } npc)
            return null;
        PlayHeadArrawAnim(E_UnitType.Npc, npc.uuid, isShow);
        return HeadUnitInfoMgr.Instance.TryGetHeadInfo(npc.uuid, out var view) ? view.mainView : null;
    }

    /// <summary>The first one of the kind, whether it has a view or not.</summary>
    static BuildSnapUnit? FindBuilding(int category, int type)
    {
        foreach (var building in Buildings.Instance.Objects.Values)
        {
            if (building.OrNull()?.Get<BuildSnapUnit>() is { BuildData: { } build } unit
                && build.buildCategory == category && build.buildTypeId == type)
                return unit;
        }
        return null;
    }

    static NpcCombatCtrl? FindNpc(int tempId)
    {
        var group = LuaHelper.GetSpawnerManager()?.npcGroup.OrNull()?.Transform;
        for (int i = 0; i < group?.ChildCount; i++)
        {
            if (group.Child(i).Object.Get<NpcCombatCtrl>() is { } npc && npc.unitData.tempId == tempId)
                return npc;
        }
        return null;
    }

    /// <summary>Shows the player a building of a kind, or takes the outline off again.</summary>
    /// <param name="category">A number of BUILDING_CATEGORY.</param>
    /// <param name="buildType">A number of BUILDING_NAME_ID.</param>
    [LuaBound]
    public static void SetBuildHighlighter(int category, int buildType, bool isActive, bool isUI, LuaTable parameters)
    {
        if (BuildDataMgr.Instance.FindInTable(category, buildType) is not { } building)
            return;
        var thing = Buildings.Instance.Find(building.uid);
        if (isActive)
            AddHighlighter(thing, parameters);
        else
            RemoveHighlighter(thing, isUI);
    }
}
