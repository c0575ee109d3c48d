using System.Diagnostics.CodeAnalysis;

namespace Client;

/// <summary>The disciples of other schools whom the program plays, by uid, and the records that their own schools have of them.</summary>
public sealed partial class RobotDataMgr : SingletonClass<RobotDataMgr>
{
    readonly Dictionary<string, RobotData> m_robotDataDict = [];
    readonly Dictionary<string, PlayerData> m_robotPlayerDataDict = [];

    /// <summary>Those who wait for their models, in the order in which they appear.</summary>
    public Queue<RobotData> RobotDataQue { get; } = [];

    public int QueDataCount => RobotDataQue.Count;

    public int DataCount => m_robotDataDict.Count;

    public void EnqueueData(RobotData record) => RobotDataQue.Enqueue(record);

    public RobotData DequeueData() => RobotDataQue.Dequeue();

    /// <summary>A uid that is known already keeps its record.</summary>
    public void AddData(string uid, RobotData record) => m_robotDataDict.TryAdd(uid, record);

    public void RemoveData(string uid) => m_robotDataDict.Remove(uid);

    public bool ContainsData(string uid) => m_robotDataDict.ContainsKey(uid);

    public bool TryGetData(string uid, [NotNullWhen(true)] out RobotData? record) => m_robotDataDict.TryGetValue(uid, out record);

    public void AddRootPlayerData(string uid, PlayerData record) => m_robotPlayerDataDict.TryAdd(uid, record);

    public bool TryGetRootPlayerData(string uid, [NotNullWhen(true)] out PlayerData? record) => m_robotPlayerDataDict.TryGetValue(uid, out record);

    public List<RobotData> GetRobotDataList() => [.. m_robotDataDict.Values];

    public void ClearAllData()
    {
        foreach (var record in m_robotDataDict.Values.Concat(RobotDataQue).Concat(m_robotPlayerDataDict.Values).Distinct())
            record.Destroy();
        RobotDataQue.Clear();
        m_robotDataDict.Clear();
        m_robotPlayerDataDict.Clear();
        ClearSchools();
    }
}
