namespace Client;

/// <summary>Fills the sky round itself with copies of a cloud, one after the other, and scatters them anew whenever it is switched on.</summary>
[InContent]
public sealed class QVCloud : Component
{
    public bool isAwakeSpawn = true, isEnableResetSpawn = true;
    /// <summary>Seconds after which all of it goes; never when not above 0.</summary>
    public float intervalDead = -1;
    public Transform? cloudTran;
    /// <summary>The most clouds, and also the seconds between two of them.</summary>
    public int amount = 100;
    public float distance = 100, hightRandom = 100;
    public float spawnDelay, spawnInterval;

    readonly List<SceneObject> cloudList = [];
    readonly Queue<SceneObject> m_freeCloudGoQue = [];

    protected override void OnCreated()
    {
        if (isAwakeSpawn)
            CallOrDelay(nameof(Init), Init);
    }

    protected override void OnEnabled()
    {
        if (isEnableResetSpawn)
            CallOrDelay(nameof(ResetSpawn), ResetSpawn);
        if (intervalDead > 0)
            CallLater(nameof(End), intervalDead);
    }

    protected override void OnDisabled() => CancelCalls(nameof(End));

    void CallOrDelay(string name, Action step)
    {
        if (spawnDelay > 0)
            CallLater(name, spawnDelay);
        else
            step();
    }

    [ByName]
    void Init()
    {
        if (Object.ActiveInScene)
            CallEvery(nameof(OnStartSpawn), spawnInterval, amount);
    }

    [ByName]
    void ResetSpawn()
    {
        if (!Object.ActiveInScene)
            return;
        HideClouds();
        CancelCalls(nameof(OnStartSpawn));
        Init();
    }

    [ByName]
    void End() => Object.DestroyNow();

    [ByName]
    void OnStartSpawn()
    {
        if (cloudList.Count >= amount)
        {
            CancelCalls(nameof(OnStartSpawn));
            return;
        }
        if (GetFreeCloudGo() is not { } cloud)
            return;
        cloud.SetActive(true);
        cloudList.Add(cloud);
    }

    SceneObject? GetFreeCloudGo()
    {
        var place = Transform.Position
            + new Vector3(Chance.Range(-distance, distance), Chance.Range(-hightRandom, hightRandom), Chance.Range(-distance, distance));
        if (m_freeCloudGoQue.TryDequeue(out var free))
        {
            free.Transform.Position = place;
            return free;
        }
        if (cloudTran.IsAlive())
            return cloudTran.Object.Copy(place, Transform.Rotation, Transform);
        EngineLog.Error($"\"{Name}\" has no cloud to make copies of", this);
        return null;
    }

    void HideClouds()
    {
        foreach (var cloud in cloudList.Where(cloud => cloud.IsAlive()))
        {
            cloud.SetActive(false);
            m_freeCloudGoQue.Enqueue(cloud);
        }
        cloudList.Clear();
    }
}
