namespace Client;

/// <summary>Values from tables of the scripts.</summary>
public partial class BuildData
{
    /// <summary>What the building's row in "BuildingTemplate" says of all buildings of its kind.</summary>
    internal void ReadTemplate(LuaTable row)
    {
        (level, name, modelId) = (row.Get<int>("iBuildLevel"), row.Get<string>("szBuildName"), row.Get<int>("nBuildModelId"));
        (buildTypeId, buildCategory) = (row.Get<int>("nBuildTypeId"), row.Get<int>("nBuildCateGory"));
        (rowCount, columCount) = (row.Get<int>("iRowCount"), row.Get<int>("nColumCount"));
    }

    /// <summary>The server's record of a building; what is missing reads as 0.</summary>
    internal void ReadRecord(LuaTable record)
    {
        charOid = QVGlobalData.Instance.charOid;
        (uid, tempId) = (record.Get<string?>("m_build_uuid") ?? "", Number("m_build_id"));
        gridIndex = cusGridIndex = Whole("m_build_pos");
        rotationAngle = cusRotationAngle = Whole("m_build_rotation");
        (completeTime, produceTime) = (Number("m_build_completetime"), Number("m_build_producetime"));
        (farmlastproducetime, farmseedid) = (Number("m_build_farmlastproducetime"), Number("m_build_farmseedid"));
        (farmseedcnt, storage) = (Whole("m_build_farmseedcnt"), Whole("m_build_storage"));

        int Whole(string key) => record.Get<int?>(key) ?? 0;
        uint Number(string key) => record.Get<uint?>(key) ?? 0;
    }

    /// <summary>Works out the state from the server's time. A completion time that has passed, but still stands there, leaves it.</summary>
    internal void UpdateState(long now)
    {
        if (completeTime > now)
            buildState = level <= 0 ? BuildState.InBuild : BuildState.InUpgrade;
        else if (IsFarm && farmseedid == 0 && produceTime <= now && completeTime < now)
            buildState = BuildState.Leisure;
        else if (completeTime == 0)
            buildState = level <= 0 ? BuildState.BuildFinish : BuildState.UpgradeFinish;
    }
}
