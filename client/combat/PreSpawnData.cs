namespace Client;

/// <summary>A place for a unit that is loaded ahead, while its scene loads, and waits out of sight.</summary>
public sealed partial class PreSpawnData : CObjectPool<PreSpawnData>
{
    static readonly List<PreSpawnData> spawnDataList = [];

    static PreSpawnData() => App.OnReset(spawnDataList.Clear);

    /// <summary>Taken by a unit.</summary>
    public bool IsUsed { get; set; }
    /// <summary>The unit's model is there.</summary>
    public bool IsLoadedFinish { get; set; }
    public int sceneID { get; set; }

    /// <summary>No unit of the scene is still on its way.</summary>
    public static bool IsScenePreSpawnFinsih(int targetScene) =>
        !spawnDataList.Exists(slot => slot.sceneID == targetScene && slot.IsUsed && !slot.IsLoadedFinish);
}
