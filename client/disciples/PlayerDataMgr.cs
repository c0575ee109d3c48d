namespace Client;

/// <summary>The disciples of the own school, by uid.</summary>
public sealed partial class PlayerDataMgr : SingletonClass<PlayerDataMgr>
{
    readonly Dictionary<string, PlayerData> m_playerDataDict = [];

    /// <summary>A uid that is known already keeps its record.</summary>
    public void AddData(string uid, PlayerData record) => m_playerDataDict.TryAdd(uid, record);

    public void RemoveData(string uid) => m_playerDataDict.Remove(uid);

    public bool ContainsData(string uid) => m_playerDataDict.ContainsKey(uid);

    public bool TryGetData(string uid, out PlayerData? record) => m_playerDataDict.TryGetValue(uid, out record);

    public void ClearAllData() => m_playerDataDict.Clear();
}
