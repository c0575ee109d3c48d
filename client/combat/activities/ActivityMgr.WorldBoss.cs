using System.Globalization;

namespace Client;

// The boss that all schools fight at the same time, each in a scene of its own. The server tells what the others take from it.
public sealed partial class ActivityMgr
{
    const ACTIVITY_TYPE Boss = ACTIVITY_TYPE.AT_WORLDBOSS;
    const int BossScene = 5002, BossTeam = -100, GatheringTime = 120;
    const float JoinTime = 60, JoinTimeInScene = 12;

    /// <summary>So little damage is taken off at once.</summary>
    const long LastDamage = 20;

    const float m_minHurtValue = 0.4f, m_maxHurtValue = 0.6f, ShortestStep = 1, LongestStep = 2;

    /// <summary>How far from the boss disciples stand, on each axis.</summary>
    const float Around = 8;

    /// <summary>The last blow is the player's. Otherwise the boss survives everything that is done here.</summary>
    public bool isKillByMe;

    /// <summary>What others have done to the boss and nobody has seen yet.</summary>
    long m_hurtBossValue;
    float m_hurtValueInterval;
    bool m_isUpdateHurtTime;

    static bool IsBossScene => LuaHelper.GetSceneManager()?.sceneType == E_SceneType.WorldBoss;

    /// <param name="objs">Damage since the last time, hit points left, and hit points at the start.</param>
    public void RefreshActivityParam(ACTIVITY_TYPE type, int actId, object?[] objs)
    {
        if (type != Boss)
            return;
        long damage = Whole(objs[0]);
        if (Find(Boss) is not { } boss)
        {
            m_isUpdateHurtTime = false;
            ActivityStart(Boss, actId, objs[1], objs[2]);
        }
        else if (boss.actId == actId)
        {
            (boss.curHp, boss.maxHp) = (Whole(objs[1]) + damage, Whole(objs[2]));
        }
        else
        {
            return;
        }
        if (IsBossScene)
            m_hurtBossValue += damage;
    }

    /// <summary>For damage that is shown at once.</summary>
    public void UpdateCombatUnitHP(ACTIVITY_TYPE type, long damage)
    {
        if (Find(Boss) is { isStart: true } boss && BossUnit(boss) is { } unit && unit.uuid == boss.uuid)
            unit.ManualUpdateHP(damage, E_DamageType.Attack);
    }

    /// <summary>Nobody in the scene strikes any more.</summary>
    public void StopAllAttackAction()
    {
        foreach (var fighter in World.All<QVAIController>())
            fighter.StopAttackAction();
    }

    /// <summary>The player leaves the boss, and sees what he has done to it. A battle that is decided comes to its end at once.</summary>
    public void LeaveWorldBoss()
    {
        StopAllAttackAction();
        LuaHelper.GetSpawnerManager()?.StopCalcuRoundDamage();
        uint enemy = QVGlobalData.Instance.ChallengeEnemyCharOid;
        if (enemy != 0 && TranscriptMgr.Instance.IsSimulRoundCombat && RobotDataMgr.Instance.GetSchoolDatas(enemy) is { } battle)
        {
            if (battle.ForceEndRoundResult())
                MsgEvent.Broadcast(Event_Name.OnPauseCombat, true);
            return;
        }
        RobotDataMgr.Instance.RemoveOtherSchoolData(enemy);
        Util.CallMethod("ActivityManager.ShowBossHurtTip", Find(Boss)?.actId ?? 0);
    }

    /// <summary>A place near the boss.</summary>
    public Vector3 GetRandomPlayerPos(ACTIVITY_TYPE type)
    {
        if (type != Boss)
            return Vector3.Zero;
        var boss = Find(Boss);
        var place = QVCombatGridMgr.Instance.GetWorldCenterPosByIndex(boss?.gridIndex ?? 0);
        return new Vector3(place.X + Chance.Range(-Around, Around), boss?.posY ?? 0, place.Z + Chance.Range(-Around, Around));
    }

    static CombatUnitCtrl? BossUnit(ActivityData boss) => boss.targetGo.OrNull()?.Get<CombatUnitCtrl>();

    static long Whole(object? value) => value == null ? 0 : Convert.ToInt64(value, CultureInfo.InvariantCulture);

    static void OpenWorldBoss(ActivityData boss, object? curHp, object? maxHp)
    {
        boss.joinInLeftTime = JoinTime;
        if (curHp != null)
            boss.curHp = Whole(curHp);
        if (maxHp != null)
            boss.maxHp = Whole(maxHp);
    }

    void EnterWorldBoss()
    {
        if (IsBossScene)
            return;
        if (Find(Boss) is { } boss)
            boss.isStart = true;
        LuaHelper.GetSceneManager()!.LoadScene(BossScene);
    }

    void EndWorldBoss()
    {
        if (IsBossScene)
            StopAllAttackAction();
        m_hurtBossValue = 0;
        if (GetTargetGo(Boss) is { Active: true } target)
            target.Get<CombatUnitCtrl>()?.DelayHideObj();
    }

    void OnStartPreLoadModel(int sceneId)
    {
        if (Find(Boss) is not { isStart: true } boss)
            return;
        if (IsBossScene)
        {
            JoinInWorldBossActivity(sceneId);
            MsgEvent.Broadcast(Event_Name.OnActivityStart, Boss);
            return;
        }
        PlayerDataMgr.Instance.RemoveTeamData(BossTeam);
        (boss.isStart, boss.joinInLeftTime) = (false, 0);
    }

    /// <summary>Everybody who can fight goes, as one team.</summary>
    void JoinInWorldBossActivity(int sceneId)
    {
        m_isUpdateHurtTime = true;
        PreSpawnData.ClearData();
        var run = TranscriptMgr.Instance;
        run.sceneType = E_SceneType.WorldBoss;
        run.InitTranscriptPlayers();
        run.monsterCount = 1;
        var team = PlayerDataMgr.Instance.CreateTeam(BossTeam, GatheringTime, E_TeamBattleType.Out);
        QVGlobalData.Instance.TrackTeamId = team.teamId = BossTeam;
        var disciples = PlayerDataMgr.Instance.GetCanCombatPlayerDatas();
        team.InitMemberPosLength(disciples.Count);
        foreach (var disciple in disciples)
        {
            team.AddTeamMember(disciple.uid, disciple.raceType);
            run.EnqueuePlayerData(disciple);
            PreSpawnData.InitSpawnDatas(sceneId, E_ObjectType.Player, -1);
        }
    }

    void OnLoadSceneEnd(bool isReloadScene, string sceneRes)
    {
        if (IsBossScene)
        {
            ChangeActivityLeftTime(Boss, JoinTimeInScene);
            return;
        }
        m_isUpdateHurtTime = isKillByMe = false;
        m_hurtBossValue = 0;
    }

    /// <summary>What others do shows bit by bit, or the boss would lose a piece each time that the server reports.</summary>
    void DrainWorldBoss()
    {
        if (!m_isUpdateHurtTime || m_hurtBossValue <= 0)
            return;
        m_hurtValueInterval -= Clock.Delta;
        if (m_hurtValueInterval > 0)
            return;
        m_hurtValueInterval = Chance.Range(ShortestStep, LongestStep);
        if (Find(Boss) == null)
            return;
        long step = m_hurtBossValue <= LastDamage ? m_hurtBossValue : (long)(m_hurtBossValue * Chance.Range(m_minHurtValue, m_maxHurtValue));
        m_hurtBossValue -= step;
        UpdateCombatUnitHP(Boss, step);
    }
}
