namespace Client;

/// <summary>
/// A place for a unit that is loaded ahead, while its scene loads, and waits out of sight. It is announced when the unit is
/// queued, taken when its model is there, and goes when the unit appears.
/// </summary>
public sealed class PreSpawnData : CObjectPool<PreSpawnData>
{
    /// <summary>Whoever stands first comes first.</summary>
    public static readonly List<PreSpawnData> spawnDataList = [];

    public string uuid = "";
    /// <summary>The wave; -1 for none.</summary>
    public short spawnID = -1;
    public bool isShowSpawnFX;
    /// <summary>Where the unit is to appear.</summary>
    public Vector3 bornPos;
    public ModelPointAnchor modelPointAnchor;
    public E_ObjectType objectType;
    public int sceneID;

    Transform? m_tran;

    static PreSpawnData() => App.OnReset(spawnDataList.Clear);

    /// <summary>Taken by a unit.</summary>
    public bool IsUsed { get; set; }
    /// <summary>The unit's model is there.</summary>
    public bool IsLoadedFinish { get; set; }

    /// <summary>The model, which waits out of sight from here on.</summary>
    public Transform? tran
    {
        get => m_tran.OrNull();
        set
        {
            m_tran = value;
            IsLoadedFinish = value.IsAlive();
            if (IsLoadedFinish)
                value!.LocalPosition = GameConst.preSpawnPos;
        }
    }

    public static void InitSpawnDatas(int sceneID, E_ObjectType objectType, short spawnID) => InitSpawnDatas(1, sceneID, objectType, spawnID);

    public static void InitSpawnDatas(int count, int sceneID, E_ObjectType objectType, short spawnID)
    {
        for (; count > 0; count--)
            Add(sceneID, objectType).spawnID = spawnID;
    }

    /// <summary>The next place announced for such a unit, or a new one. The caller says who takes it.</summary>
    public static PreSpawnData GetFreeSpawnData(int sceneID, E_ObjectType objectType)
    {
        var slot = spawnDataList.Find(slot => !slot.IsUsed && slot.objectType == objectType) ?? Add(sceneID, objectType);
        slot.IsUsed = true;
        return slot;
    }

    /// <summary>Gives up the next place announced for such a unit: it does not come, and whoever comes after it has a place of his own.</summary>
    public static void GiveUp(E_ObjectType objectType)
    {
        if (spawnDataList.Find(slot => !slot.IsUsed && slot.objectType == objectType) is not { } slot)
            return;
        spawnDataList.Remove(slot);
        slot.Dispose();
    }

    /// <summary>Somebody else appears in a unit's place, such as the mount it sits on.</summary>
    public static void ReplaceSpawnDataInfo(E_ObjectType objectType, string uuid, Transform replaceModel)
    {
        if (spawnDataList.Find(slot => slot.objectType == objectType && slot.uuid == uuid) is { } slot)
            (slot.bornPos, slot.tran) = (replaceModel.Position, replaceModel);
    }

    /// <summary>No unit of the scene is still on its way.</summary>
    public static bool IsScenePreSpawnFinsih(int targetScene) =>
        !spawnDataList.Exists(slot => slot.sceneID == targetScene && slot.IsUsed && !slot.IsLoadedFinish);

    /// <summary>For use again. Whoever calls it takes the place off the list.</summary>
    public void Dispose()
    {
        (uuid, spawnID, bornPos, modelPointAnchor, m_tran) = ("", -1, Vector3.Zero, ModelPointAnchor.Center, null);
        isShowSpawnFX = IsLoadedFinish = IsUsed = false;
        ReclaimObject(this);
    }

    public static void ClearData()
    {
        foreach (var slot in spawnDataList)
            slot.Dispose();
        spawnDataList.Clear();
    }

    static PreSpawnData Add(int sceneID, E_ObjectType objectType)
    {
        var slot = CreateObject();
        (slot.sceneID, slot.objectType) = (sceneID, objectType);
        spawnDataList.Add(slot);
        return slot;
    }
}
