namespace Client;

/// <summary>Values from tables of the scripts.</summary>
public partial class BuildData
{
    /// <summary>What the building's row in "BuildingTemplate" says of all buildings of its kind.</summary>
    internal void ReadTemplate(LuaTable row)
    {
        (level, name, modelId) = (row.Whole("iBuildLevel"), row.Text("szBuildName"), row.Whole("nBuildModelId"));
        (buildTypeId, buildCategory) = (row.Whole("nBuildTypeId"), row.Whole("nBuildCateGory"));
        (rowCount, columCount) = (row.Whole("iRowCount"), row.Whole("nColumCount"));
    }

    /// <summary>The server's record of a building; what is missing reads as 0.</summary>
    internal void ReadRecord(LuaTable record)
    {
        charOid = QVGlobalData.Instance.charOid;
        (uid, tempId) = (record.Text("m_build_uuid"), Number("m_build_id"));
        gridIndex = cusGridIndex = record.Whole("m_build_pos");
        rotationAngle = cusRotationAngle = record.Whole("m_build_rotation");
        (completeTime, produceTime) = (Number("m_build_completetime"), Number("m_build_producetime"));
        (farmlastproducetime, farmseedid) = (Number("m_build_farmlastproducetime"), Number("m_build_farmseedid"));
        (farmseedcnt, storage) = (record.Whole("m_build_farmseedcnt"), record.Whole("m_build_storage"));

        uint Number(string key) => record.Get<uint?>(key) ?? 0;
    }

    /// <summary>Works out the state from the server's time. While a time stands there that is over already, the state stays.</summary>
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
