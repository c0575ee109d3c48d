namespace Client;

/// <summary>Records that wait for their models, and spare ones.</summary>
public sealed partial class PlayerDataMgr
{
    const int MostDoormen = 3;

    readonly Queue<PlayerData> m_playerDataQue = [], m_outPlayerDataQue = [], m_doormanDataQue = [], m_ghostDataQue = [],
        m_updatePlayerDataPool = [];

    /// <summary>How many more doormen may appear. Each that goes gives his place back; a logout changes nothing.</summary>
    public int RemainSpawnDoorman { get; set; } = MostDoormen;

    /// <summary>Own disciples.</summary>
    public Queue<PlayerData> PlayerDataList => m_playerDataQue;

    public int QueDataCount => m_playerDataQue.Count;
    public int DoormanCount => m_doormanDataQue.Count;
    public int OutPlayerCount => m_outPlayerDataQue.Count;
    public int GhostCount => m_ghostDataQue.Count;

    public void EnqueueData(PlayerData record) => m_playerDataQue.Enqueue(record);

    public PlayerData DequeueData() => m_playerDataQue.Dequeue();

    public void EnqueueDoormanData(PlayerData record) => m_doormanDataQue.Enqueue(record);

    public PlayerData DequeueDoormanData()
    {
        var record = m_doormanDataQue.Dequeue();
        RemainSpawnDoorman--;
        return record;
    }

    /// <summary>Visitors.</summary>
    public void EnqueueOutPlayerData(PlayerData record) => m_outPlayerDataQue.Enqueue(record);

    public PlayerData DequeueOutPlayerData() => m_outPlayerDataQue.Dequeue();

    public void EnqueueGhostData(PlayerData record) => m_ghostDataQue.Enqueue(record);

    public PlayerData DequeueGhostData() => m_ghostDataQue.Dequeue();

    /// <summary>A record that carries what the server says to the one in the store.</summary>
    public PlayerData CreateUpdatePlayerData() => m_updatePlayerDataPool.TryDequeue(out var record) ? record : new PlayerData();

    /// <summary>Takes it back, once.</summary>
    public void DequeueupdatePlayerData(PlayerData record)
    {
        if (m_updatePlayerDataPool.Contains(record))
            return;
        record.ClearData();
        m_updatePlayerDataPool.Enqueue(record);
    }

    void ClearQueues()
    {
        foreach (var queue in (Queue<PlayerData>[])[m_playerDataQue, m_doormanDataQue, m_outPlayerDataQue, m_updatePlayerDataPool, m_ghostDataQue])
        {
            foreach (var record in queue)
                record.Destroy();
            queue.Clear();
        }
    }
}
