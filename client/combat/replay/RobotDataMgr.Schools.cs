namespace Client;

// The fights that the server has decided, by the character whose school is challenged.
public sealed partial class RobotDataMgr
{
    readonly Dictionary<uint, OtherSchoolDatas> m_otherSchoolDataDict = [];

    public Dictionary<uint, OtherSchoolDatas> GetAllOtherSchoolDatas => m_otherSchoolDataDict;

    /// <summary>A fight that is known already stays. False then: the new record is its maker's to dispose.</summary>
    public bool AddSchoolData(uint charOid, OtherSchoolDatas record) => m_otherSchoolDataDict.TryAdd(charOid, record);

    public OtherSchoolDatas? GetSchoolDatas(uint charOid) => m_otherSchoolDataDict.GetValueOrDefault(charOid);

    public void RemoveOtherSchoolData(uint charOid)
    {
        if (m_otherSchoolDataDict.Remove(charOid, out var record))
            record.Dispose();
    }

    /// <summary>Queues the robots of all fights, and tells how many there are.</summary>
    public ushort InitRobotData()
    {
        RobotDataQue.Clear();
        m_robotDataDict.Clear();
        foreach (var robot in m_otherSchoolDataDict.Values.SelectMany(record => record.robotDatas ?? []))
        {
            if (robot == null)
                continue;
            EnqueueData(robot);
            AddData(robot.uid ?? "", robot);
        }
        return (ushort)QueDataCount;
    }

    void ClearSchools()
    {
        foreach (var record in m_otherSchoolDataDict.Values)
            record.Dispose();
        m_otherSchoolDataDict.Clear();
    }
}
