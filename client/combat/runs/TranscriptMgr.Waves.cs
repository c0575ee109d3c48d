namespace Client;

// The waves of a run, one behind the other. Each is fired once, when it is fought or while the one before it is.
public sealed partial class TranscriptMgr
{
    const string NoWaves = "当前波数对象列表为空，但你尝试去访问这个列表";

    readonly List<SceneObject> m_waveGoList = [];

    /// <summary>The last wave that has been fired.</summary>
    short m_alreadySpawnID;

    public void AddWave(SceneObject wave) => m_waveGoList.Add(wave);

    public void SetCurSpawnWave(short wave) => curSpawnID = wave;

    /// <summary>A wave has not been fired yet.</summary>
    public bool IsHasWave() => m_alreadySpawnID < m_waveGoList.Count;

    /// <summary>A wave follows the current one.</summary>
    public bool IsWaveEnd() => curSpawnID < m_waveGoList.Count;

    public int GetTotalWaveCount() => m_waveGoList.Count;

    public Vector3 GetCurWavePoint() => CurWave()?.Transform.Position ?? Vector3.Zero;

    public int GetCurWaveGridIndex() => GetCurWaveSpawnTrigger()?.gridIndex ?? 1;

    public SpawnTrigger? GetCurWaveSpawnTrigger() => CurWave()?.Get<SpawnTrigger>();

    /// <summary>Begins at a wave, and fires so many waves less one.</summary>
    public void SpawnSpecWave(short specWave, short waveCount)
    {
        (curSpawnID, m_alreadySpawnID) = (specWave, (short)(specWave - 1));
        for (int fired = 1; fired < waveCount && IsHasWave(); fired++)
            SpawnWave(++m_alreadySpawnID, isPreSpawnData: fired > 1);
    }

    /// <summary>Loads the next wave ahead.</summary>
    public void PreSpawnNextWave() => SpawnWave(++m_alreadySpawnID, isPreSpawnData: true);

    /// <summary>Fires any wave but the last again.</summary>
    public void RandomSpawnWave(bool isPreSpawnData, bool isRepeatSpawn)
    {
        int wave = Chance.Range(0, Math.Max(m_waveGoList.Count - 1, 1));
        if (wave >= m_waveGoList.Count)
            return;
        (IsRepeatSpawnMonster, curSpawnID) = (isRepeatSpawn, (short)(wave + 1));
        SpawnWave(curSpawnID, isPreSpawnData);
    }

    void SpawnWave(int waveID, bool isPreSpawnData)
    {
        if (waveID <= m_waveGoList.Count)
            m_waveGoList[waveID - 1].OrNull()?.Get<SpawnTrigger>()?.ManualTrigger(isPreSpawnData);
    }

    void ForgetWaves()
    {
        (curSpawnID, m_alreadySpawnID) = (0, 0);
        m_waveGoList.Clear();
    }

    /// <summary>The last one when all are over.</summary>
    SceneObject? CurWave()
    {
        if (m_waveGoList.Count > 0)
            return m_waveGoList[Math.Clamp(curSpawnID - 1, 0, m_waveGoList.Count - 1)].OrNull();
        EngineLog.Error(NoWaves);
        return null;
    }
}
