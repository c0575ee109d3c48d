namespace Client;

// How a fight goes, from the first click to the result:
//  1. Dungeon.Start in content/scripts/Module/Dungeon.lua tells the server, then loads the scene.
//  2. SpawnerManager.SceneEntry makes the waves and queues both sides; SpawnerManager loads them, a model at a time.
//  3. All stand at their places: Dungeon.Fight, then SpawnerManager.NotifyStartEnterCombat lets both sides strike.
//  4. Each fighter has a QVAIController with a state machine (states/): it looks for an enemy, goes to him, plays the clip of a
//     skill. The clip says when the blow lands: QVAIController.Damage works it out, CombatUnitCtrl.Hits takes it.
//  5. TranscriptMgr.Deaths counts the fallen. The last of a wave calls the next one (SpawnerManager.Waves); with the last of a
//     side the scripts end it: Dungeon.End.
// Fights between schools are decided by the server and only shown here: Util.BattleReports reads them, replay/ has their rounds.

/// <summary>
/// The fight that is going on: which wave it has come to, who is still to come and how many stand on each side. Waves and
/// their deaths have files of their own. What people get wrong: scripts and other parts prepare a run while it is empty, so only
/// <see cref="ClearData"/> ends one.
/// </summary>
public sealed partial class TranscriptMgr : Component
{
    internal const int NoTeam = -1;

    static TranscriptMgr? _instance;

    readonly Listeners listeners = new();
    readonly Queue<PlayerData> m_playerDataQue = [];

    /// <summary>Whom the camera follows.</summary>
    public Transform? followTarget;
    /// <summary>The current wave, from 1; 0 before the first.</summary>
    public short curSpawnID;
    /// <summary>Of the current wave, still alive or on their way.</summary>
    public int monsterCount;
    /// <summary>One of the sides has nobody left.</summary>
    public bool IsCombatEnd;
    /// <summary>The disciples of the run are queued already: those of the team are left out.</summary>
    public bool isInitPlayerData;

    /// <summary>The team whose run it is. The scripts may have named the next one already.</summary>
    internal int trackedTeam = NoTeam;

    ushort m_playerCount, m_robotCount;

    static TranscriptMgr() => App.OnReset(() => _instance = null);

    public static TranscriptMgr Instance
    {
        get
        {
            if (_instance.OrNull() is { } known)
                return known;
            var holder = new SceneObject("TranscriptManager");
            holder.KeepAcrossScenes();
            return _instance = holder.Add<TranscriptMgr>();
        }
    }

    public E_SceneType sceneType { get; set; }

    /// <summary>The fight against the boss of all schools has begun.</summary>
    public bool IsEnterCmobatPrepare { get; set; }

    /// <summary>A wave comes again, and fights as soon as it is there.</summary>
    public bool IsRepeatSpawnMonster { get; set; }

    /// <summary>The server has decided the fight, which is shown round by round.</summary>
    public bool IsSimulRoundCombat { get; set; }

    /// <summary>Everybody who takes part is known. From now on disciples are loaded, and the next clearing ends the run.</summary>
    public bool IsInitTranInfo { get; set; }

    public ushort GetPlayerLiveCount() => m_playerCount;

    public ushort GetRobotLiveCount() => m_robotCount;

    public bool IsHasFollowTarget() => followTarget.IsAlive();

    public int GetPlayerDataCount() => m_playerDataQue.Count;

    /// <summary>The disciples who are still to come.</summary>
    public IReadOnlyCollection<PlayerData> WaitingPlayers => m_playerDataQue;

    public void InitTranscriptPlayers()
    {
        m_playerDataQue.Clear();
        m_playerCount = 0;
    }

    /// <summary>Queues the members of a team. Unknown ones are left out.</summary>
    public void InitTranscriptPlayers(PlayerTeamInfo? team, int sceneID)
    {
        if (isInitPlayerData)
            return;
        if (team?.battleType == E_TeamBattleType.Out)
            team.SortRacePos();
        InitTranscriptPlayers();
        foreach (string uid in team?.GetMemberList() ?? [])
        {
            if (uid.Length > 0 && PlayerDataMgr.Instance.TryGetData(uid, out var record))
                InitTranscriptPlayers(record, sceneID);
        }
    }

    public void InitTranscriptPlayers(PlayerData record, int sceneID)
    {
        if (isInitPlayerData)
            return;
        PreSpawnData.InitSpawnDatas(sceneID, E_ObjectType.Player, -1);
        EnqueuePlayerData(record);
    }

    /// <summary>Queues the disciples of the other school.</summary>
    public void InitTranscriptRobots(int sceneID)
    {
        m_robotCount = RobotDataMgr.Instance.InitRobotData();
        LogUtil.Log("增加后的机器人数量:::" + m_robotCount);
        PreSpawnData.InitSpawnDatas(m_robotCount, sceneID, E_ObjectType.Robot, -1);
    }

    public void EnqueuePlayerData(PlayerData record)
    {
        m_playerDataQue.Enqueue(record);
        m_playerCount++;
    }

    public PlayerData? DequeuePlayerData() => m_playerDataQue.TryDequeue(out var record) ? record : null;

    /// <summary>Ends the run, with all that it still waits for.</summary>
    public void ClearData()
    {
        StopAllRoutines();
        InitTranscriptPlayers();
        ForgetWaves();
        (monsterCount, m_robotCount) = (0, 0);
        (followTarget, sceneType, trackedTeam) = (null, E_SceneType.None, NoTeam);
        IsCombatEnd = IsEnterCmobatPrepare = IsRepeatSpawnMonster = IsSimulRoundCombat = IsInitTranInfo = isInitPlayerData = IsFighting = false;
    }

    protected override void OnCreated() => AddListener();

    protected override void OnDestroyed()
    {
        RemoveListener();
        ClearData();
        _instance = null;
    }
}
