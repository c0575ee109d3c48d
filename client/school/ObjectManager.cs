namespace Client;

/// <summary>Owns all objects of the school.</summary>
[LuaBound]
public sealed partial class ObjectManager : Manager
{
    readonly Dictionary<string, SceneObject> m_buildingGoDict = [], m_playerGoDict = [];
    SceneObject? m_buildingGoGroup;

    /// <summary>Holds all buildings and outlives the scenes.</summary>
    public SceneObject GetBuildingGoGroup()
    {
        if ((m_buildingGoGroup = m_buildingGoGroup.OrNull() ?? World.FindTag(GameConst.BuildGoGroupTag)) != null)
            return m_buildingGoGroup;
        m_buildingGoGroup = new SceneObject(GameConst.BuildGoGroupTag) { Tag = GameConst.BuildGoGroupTag };
        m_buildingGoGroup.KeepAcrossScenes();
        return m_buildingGoGroup;
    }

    /// <summary>Shows the buildings again when the player comes back from inside one.</summary>
    public void ActiveBuildGos() => GetBuildingGoGroup().SetActive(true);

    /// <summary>The disciples' objects by uid. The first child of each is its model.</summary>
    public Dictionary<string, SceneObject> GetPlayerGos() => m_playerGoDict;

    public SceneObject? GetBuildingGo(string uid) => m_buildingGoDict.GetValueOrDefault(uid).OrNull();

    /// <summary>The first building of the own school that is of this category and type in its table.</summary>
    public BuildData? GetBuildDataByType(int category, int buildingType)
    {
        foreach (var building in BuildDataMgr.Instance.GetBuildDataDict().Values)
        {
            if (building.buildTypeId < 1)
                continue;
            using var row = DataTableMgr.GetData((int)building.tempId, "BuildingTemplate");
            if (row?.Get<int?>("nBuildCateGory") == category && row.Get<int?>("nBuildTypeId") == buildingType)
                return building;
        }
        return null;
    }
}
