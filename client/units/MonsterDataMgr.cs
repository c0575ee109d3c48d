using System.Diagnostics.CodeAnalysis;

namespace Client;

/// <summary>The monsters of the fight: those that wait for their models, and those that stand there, by uid.</summary>
public sealed class MonsterDataMgr : SingletonClass<MonsterDataMgr>
{
    readonly Dictionary<string, MonsterData> m_monsterDataDict = [];

    /// <summary>In the order in which they appear.</summary>
    public Queue<MonsterData> MonsterDataList { get; } = [];

    public int QueDataCount => MonsterDataList.Count;

    public void EnqueueData(MonsterData record) => MonsterDataList.Enqueue(record);

    public MonsterData DequeueData() => MonsterDataList.Dequeue();

    /// <summary>A uid that is known already keeps its record.</summary>
    public void AddData(string uid, MonsterData record) => m_monsterDataDict.TryAdd(uid, record);

    public void RemoveData(string uid) => m_monsterDataDict.Remove(uid);

    public bool ContainsData(string uid) => m_monsterDataDict.ContainsKey(uid);

    public bool TryGetData(string uid, [NotNullWhen(true)] out MonsterData? record) => m_monsterDataDict.TryGetValue(uid, out record);

    public List<MonsterData> GetMonsterDataList() => [.. m_monsterDataDict.Values];

    public void ClearAllData()
    {
        foreach (var record in m_monsterDataDict.Values.Concat(MonsterDataList))
            record.Destory();
        MonsterDataList.Clear();
        m_monsterDataDict.Clear();
    }
}
