using System.Diagnostics.CodeAnalysis;

namespace Client;

/// <summary>The one store of disciples and teams: the own school's disciples by uid, those who wait for a model, and who goes with whom.</summary>
public sealed partial class PlayerDataMgr : SingletonClass<PlayerDataMgr>
{
    readonly Dictionary<string, PlayerData> m_playerDataDict = [];
    readonly List<uint> m_canCombatPlayerList = [];

    public int Count => m_playerDataDict.Count;

    /// <summary>A uid that is known already keeps its record.</summary>
    public void AddData(string uid, PlayerData record) => m_playerDataDict.TryAdd(uid, record);

    public void RemoveData(string uid) => m_playerDataDict.Remove(uid);

    public bool ContainsData(string uid) => m_playerDataDict.ContainsKey(uid);

    public bool TryGetData(string uid, [NotNullWhen(true)] out PlayerData? record) => m_playerDataDict.TryGetValue(uid, out record);

    public bool TryGetDataByTempId(uint tempId, [NotNullWhen(true)] out PlayerData? record) =>
        (record = m_playerDataDict.Values.FirstOrDefault(disciple => disciple.tempId == tempId)) != null;

    public List<PlayerData> GetPlayerDataList() => [.. m_playerDataDict.Values];

    public Dictionary<string, PlayerData> GetPlayerDataDict() => m_playerDataDict;

    /// <summary>Allows the disciples of a template into the next fight. While none is named, all may go.</summary>
    public void AddCanCombatPlayerFlag(uint tempId) => m_canCombatPlayerList.Add(tempId);

    public void ClearCanCombatPlayerFlags() => m_canCombatPlayerList.Clear();

    public List<PlayerData> GetCanCombatPlayerDatas() =>
        [.. m_playerDataDict.Values.Where(disciple => m_canCombatPlayerList.Count == 0 || m_canCombatPlayerList.Contains(disciple.tempId))];

    public void ClearAllData()
    {
        ClearTeams();
        ClearPreviewTeams();
        foreach (var record in m_playerDataDict.Values)
            record.Destroy();
        m_playerDataDict.Clear();
        m_canCombatPlayerList.Clear();
        ClearQueues();
    }
}
