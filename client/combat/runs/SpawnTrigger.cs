namespace Client;

/// <summary>Where a wave of monsters appears. Only a call fires it; nobody sets it off by walking in.</summary>
public sealed class SpawnTrigger : Component
{
    /// <summary>The number of the wave, from 1.</summary>
    public int spawnID;
    /// <summary>Its cell in the grid of the fight.</summary>
    public int gridIndex;
    public int spawnRadius;
    /// <summary>Whose tables describe the wave.</summary>
    public int sceneID;

    public void Init(int _spawnID, int _radius, int _gridIndex, int _sceneID)
    {
        (spawnID, spawnRadius, gridIndex, sceneID) = (_spawnID, _radius, _gridIndex, _sceneID);
        var area = Object.Add<BoxShape>();
        (area.Size, area.Centre, area.IsTrigger) = (new Vector3(4, 2, 4) * _radius, new Vector3(0, _radius, 0), true);
    }

    /// <param name="isPreSpawnData">The wave is loaded ahead, behind the one that is fought.</param>
    public void ManualTrigger(bool isPreSpawnData)
    {
        Object.SetActive(false);
        MsgEvent.Broadcast(Event_Name.OnSpawnTrigger, this, isPreSpawnData);
    }
}
