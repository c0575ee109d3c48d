namespace Client;

/// <summary>Questions and small changes that scripts and other parts ask for.</summary>
public sealed partial class ObjectManager
{
    public BuildData? GetBuildDataByUid(string uid) => BuildDataMgr.Instance.TryGetData(uid, out var build) ? build : null;

    public BuildData? GetMainBuildData() => Records.FirstOrDefault(build => build.buildTypeId == (int)BUILDING_NAME_ID.BN_LINGYUNDIAN);

    public SceneObject? GetBuildingGo(string uid) => m_buildUnitGoDict.GetValueOrDefault(uid).OrNull();

    /// <summary>The first building of the own school that is of this category and type in its table.</summary>
    public BuildData? GetBuildDataByType(int categoryType, int buildType)
    {
        foreach (var build in Records.Where(build => build.buildTypeId >= 1))
        {
            using var row = DataTableMgr.GetData(build.tempId, "BuildingTemplate");
            if (row?.Get<int?>("nBuildCateGory") == categoryType && row.Get<int?>("nBuildTypeId") == buildType)
                return build;
        }
        return null;
    }

    public List<BuildData> GetBuildDatasByType(int categoryType, int buildType) =>
        [.. Records.Where(build => build.buildCategory == categoryType && build.buildTypeId == buildType)];

    public int GetBuildingCountById(int tempId) => BuildDataMgr.Instance.GetBuildCountById(tempId);

    public int GetBuildingCountByType(int categoryType, int buildType, bool isStorage) =>
        GetBuildDatasByType(categoryType, buildType).Count(build => build.isStorage == isStorage);

    public int GetCurInBuildCount() => BuildDataMgr.Instance.CurInBuildCount;

    /// <summary>Takes a building off the map; saving the layout makes it final, leaving brings it back.</summary>
    public void PreRemoveBuildingGoByUid(string uid)
    {
        if (m_buildUnitGoDict.Remove(uid, out var building))
            building.DestroyNow();
        BuildDataMgr.Instance.AddPreDeleteBuildData(uid);
        HeadBuildInfoMgr.Instance.RemoveHeadInfo(uid);
    }

    public void RemoveBuildingGoByPosInfo(int tempId, int gridIndex)
    {
        if (Records.FirstOrDefault(build => build.cusGridIndex == gridIndex && build.tempId == tempId) is { } build)
            RemoveBuildingGoByUid(build.uid ?? "");
    }

    public void ReplaceBuildingGoUid(string fromUid, string toUid)
    {
        if (m_buildUnitGoDict.Remove(fromUid, out var building))
            m_buildUnitGoDict[toUid] = building;
    }

    /// <summary>The new place counts as confirmed. The record is the caller's to change.</summary>
    public void UpdateBuildingPosAndRotation(string uid, int gridIndex, int rotation, int rowCount, int columCount, bool isResetColor)
    {
        if (GetBuildingGo(uid) is not { } building)
            return;
        building.Transform.Position = GridManager.Instance.GetWorldCenterPos(gridIndex, rowCount, columCount, ModelPointAnchor.Center);
        Turn(building, rotation);
        if (building.Get<BuildSnapUnit>() is not { } unit)
            return;
        unit.FollowGround();
        unit.ClearIntersecting();
        unit.UpdateOldInfo(gridIndex, rotation);
        if (isResetColor)
            unit.ChangeModelColor(Colour.White, 0);
    }

    /// <summary>The camera goes to a building and stays with it.</summary>
    public void SetFollowBuilding(string uid)
    {
        if (GetBuildingGo(uid) is not { } building || GetBuildDataByUid(uid) is not { } build)
            return;
        using var row = DataTableMgr.GetData(build.tempId, "BuildingTemplate");
        if (row == null)
            return;
        using var offset = row.Get<LuaTable>("szCameraOffset");
        GridManager.Instance.SetSelectBuildGo(building,
            new Vector3(offset.Number("x"), offset.Number("y"), offset.Number("z")), false, false, true);
    }

    public void SetFollowBuildingByType(int categroy, int buildType)
    {
        if (categroy == (int)BUILDING_CATEGORY.BC_FUNCTION_BUILDING && buildType == BuildData.LockedArea)
        {
            if (GetCurLockUnopenArea() is { Transform.ChildCount: > 0 } area
                && GameUtil.FindChild(area.Transform.Child(0), "HeadPoint", true) is { } point)
                CameraController.Instance?.SetFollowTarget(point, new Vector3(-27, 8, 80), false, ConsiderAxis.None);
        }
        else if (GetBuildDataByType(categroy, buildType) is { } build)
        {
            SetFollowBuilding(build.uid ?? "");
        }
    }

    /// <summary>The camera goes to an object and stays with it.</summary>
    public void MoveViewToTarget(SceneObject? go, Vector3 offset, bool isForceFollow)
    {
        if (go.IsAlive())
            CameraController.Instance?.SetFollowTarget(go.Transform, offset, isForceFollow, ConsiderAxis.Y);
    }

    /// <summary>The first locked area that shows its sign.</summary>
    [LuaHidden]
    public SceneObject? GetCurLockUnopenArea() => Areas().FirstOrDefault(area =>
        area.Get<BuildSnapUnit>()?.UUID is { } uid && HeadBuildInfoMgr.Instance.TryGetHeadInfo(uid, out _));

    /// <summary>The templates of those who stand in a line-up, with "0" for an empty place.</summary>
    /// <param name="unitType">1 for the own team; otherwise the one that it challenges.</param>
    public List<string> GetDouXianChllMembers(int unitType)
    {
        bool isOwn = unitType == (int)E_UnitType.Player;
        int id = isOwn ? QVGlobalData.Instance.TrackTeamId : QVGlobalData.Instance.ChallengeEnemyTeamId;
        if (PlayerDataMgr.Instance.TryGetTeam(id, out var team))
            return [.. team.GetMemberList().Select(uid => TemplateOf(uid).ToString())];
        LogUtil.LogWarning($"ObjectManager.GetDouXianChllMembers:尝试去获取一个不存在的队伍数据:{id}");
        return [];

        uint TemplateOf(string uid) => isOwn
            ? PlayerDataMgr.Instance.TryGetData(uid, out var disciple) ? disciple.tempId : 0
            : RobotDataMgr.Instance.TryGetData(uid, out var robot) ? robot.tempId : 0;
    }

    static IEnumerable<BuildData> Records => BuildDataMgr.Instance.GetBuildDataDict().Values;
}
