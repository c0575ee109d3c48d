[assembly: Engine.Lua.LuaBind(typeof(Client.SingletonClass<Client.BuildDataMgr>), Name = "BuildDataMgrSingleton")]

namespace Client;

/// <summary>The one store of building records: the player's school, and what waits to be loaded, saved or removed.</summary>
[LuaBound]
public sealed partial class BuildDataMgr : SingletonClass<BuildDataMgr>
{
    readonly Dictionary<string, BuildData> m_buildDataDict = [];
    readonly List<BuildData> m_preDeleteBuildDataList = [];

    /// <summary>Buildings under construction or upgrade.</summary>
    public int CurInBuildCount { get; set; }

    /// <summary>Five values that the scripts keep here.</summary>
    public uint[] WaiwuInfo { get; set; } = new uint[5];

    /// <summary>Adds a building to the school; one whose uid is known already changes nothing.</summary>
    public void AddData(string uid, BuildData unitData)
    {
        if (m_buildDataDict.TryAdd(uid, unitData) && unitData.completeTime != 0)
            CurInBuildCount++;
    }

    /// <summary>Takes over what the server said. The record stays under its old key and is not counted again.</summary>
    public void UpdateData(string oldUid, BuildData newData)
    {
        if (!m_buildDataDict.TryGetValue(oldUid, out var stored))
            return;
        stored.uid = newData.uid;
        stored.TakeKind(newData);
        stored.TakeState(newData);
        stored.TakeProduction(newData);
        stored.TakePlace(newData);
    }

    public void RemoveData(string uid)
    {
        if (m_buildDataDict.Remove(uid, out var build))
            StopWaiting(build);
    }

    public bool ContainsData(string uid) => m_buildDataDict.ContainsKey(uid);

    public bool TryGetData(string uid, out BuildData? unitData) => m_buildDataDict.TryGetValue(uid, out unitData);

    public Dictionary<string, BuildData> GetBuildDataDict() => m_buildDataDict;

    /// <summary>Without locked areas and groups of walls.</summary>
    public List<BuildData> GetBuildDataList() => [.. m_buildDataDict.Values.Where(build => build.buildTypeId > 0)];

    internal BuildData? FindHall() => m_buildDataDict.Values.FirstOrDefault(build => build.buildTypeId == (int)BUILDING_NAME_ID.BN_LINGYUNDIAN);

    internal List<BuildData> FindAll(int category, int type) =>
        [.. m_buildDataDict.Values.Where(build => build.buildCategory == category && build.buildTypeId == type)];

    /// <summary>The first building of the own school that is of this category and type in its table.</summary>
    internal BuildData? FindInTable(int category, int type)
    {
        foreach (var build in m_buildDataDict.Values.Where(build => build.buildTypeId >= 1))
        {
            using var row = Tables.Row(build.tempId, "BuildingTemplate");
            if (row?.Get<int?>("nBuildCateGory") == category && row.Get<int?>("nBuildTypeId") == type)
                return build;
        }
        return null;
    }

    /// <summary>How many buildings of a template there are, with those in the box.</summary>
    public int GetBuildCountById(int tempId) => m_buildDataDict.Values.Count(build => build.tempId == tempId);

    /// <summary>One building fewer is being worked on.</summary>
    public void BuildComplete() => CurInBuildCount--;

    /// <summary>Takes a building off the map until the layout is saved.</summary>
    public void AddPreDeleteBuildData(string uid)
    {
        if (!m_buildDataDict.Remove(uid, out var build))
            return;
        StopWaiting(build);
        m_preDeleteBuildDataList.Add(build);
    }

    /// <summary>What the player has deleted in the editor and not saved yet.</summary>
    public List<BuildData> GetPreDeleteBuildDataList() => m_preDeleteBuildDataList;

    /// <summary>How many buildings lie in the box.</summary>
    public int GetStorageBoxCount() => m_buildDataDict.Values.Count(build => build.isStorage);

    /// <summary>A building of a template that lies in the box.</summary>
    public BuildData? GetStorageBoxBuildById(int tempId) =>
        m_buildDataDict.Values.FirstOrDefault(build => build.isStorage && build.tempId == tempId);

    /// <summary>A cell below all those in the box, for the next building put into it.</summary>
    public int GetStorageBuildMinIndex() =>
        m_buildDataDict.Values.Where(build => build.isStorage).Select(build => build.gridIndex)
            .Aggregate(BuildData.StoredFrom, Math.Min) - 1;

    /// <summary>What lies in the box, sorted by template.</summary>
    public Dictionary<uint, List<BuildData>> GetAllStorageBuildDatas() =>
        m_buildDataDict.Values.Where(build => build.isStorage).GroupBy(build => build.tempId)
            .ToDictionary(group => group.Key, group => group.ToList());

    public void ClearAllData()
    {
        m_buildDataQue.Clear();
        m_buildDataDict.Clear();
        m_preDeleteBuildDataList.Clear();
        ClearTemplateBuildData();
        ClearOtherData();
        CurInBuildCount = 0;
    }
}
