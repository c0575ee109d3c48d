using System.Collections;

namespace Client;

// How a fight begins. One that the server has decided is shown round by round from then on.
sealed partial class SpawnerManager
{
    const float FirstRoundAfter = 0.5f, FallsAfter = 0.1f;

    /// <summary>The rounds of a fight that the server has decided are being shown.</summary>
    internal bool HasRoundBegun { get; private set; }

    static OtherSchoolDatas? DecidedFight => RobotDataMgr.Instance.GetSchoolDatas(QVGlobalData.Instance.ChallengeEnemyCharOid);

    /// <param name="wait">In seconds. The end of the run ends it too.</param>
    public void DelayNotifyStartEnterCombat(float wait)
    {
        if (wait > 0)
            StartRoutine(Later());
        else
            NotifyStartEnterCombat();

        IEnumerator Later()
        {
            yield return new WaitSeconds(wait);
            NotifyStartEnterCombat();
        }
    }

    public void NotifyStartEnterCombat()
    {
        if (TranscriptMgr.Instance.IsSimulRoundCombat)
            CallLater(nameof(OnStartCalcuRoundDamage), FirstRoundAfter);
        MsgEvent.Broadcast(Event_Name.OnStartEnterCombat);
        if (SceneMgr.sceneType != E_SceneType.WorldBoss)
            return;
        TranscriptMgr.Instance.IsEnterCmobatPrepare = true;
        ActivityMgr.Instance.SetActivityCombatState(ACTIVITY_TYPE.AT_WORLDBOSS, true);
        ActivityMgr.Instance.GetTargetGo(ACTIVITY_TYPE.AT_WORLDBOSS)?.Get<QVMonsterAIController>()?.ManualNofityEnterCombat();
    }

    /// <summary>All stand at their places: the other school appears, and the scripts show how strong both are.</summary>
    void ShowOpponents()
    {
        InitPreSpawnData();
        uint id = QVGlobalData.Instance.ChallengeEnemyCharOid;
        if (DecidedFight is { } fight)
            Util.CallMethod("CombatManager.ShowFightInfoBySchoolCombat", fight.schoolName, fight.fightValue, fight.coatardFightValue, id);
        else
            LogUtil.LogError("SpawnerManager.OnMovePlayersCombatUnitEnd:要挑战的地方门派数据不存在-->" + id);
    }

    /// <summary>The first round, if it has not begun yet, never does.</summary>
    public void StopCalcuRoundDamage() => CancelCalls(nameof(OnStartCalcuRoundDamage));

    /// <summary>A disciple has come late: nobody waits for the hit he has missed, and if he has fallen by now he falls at once.</summary>
    internal void CatchUp(PlayerData disciple)
    {
        if (!TranscriptMgr.Instance.IsSimulRoundCombat || DecidedFight is not { } fight)
            return;
        if (HasRoundBegun && fight.IsHitPending(disciple.tempId))
            MsgEvent.Broadcast(Event_Name.OnRoundReduceHPFinish);
        if (fight.GetStartHPRoundByTempId((int)disciple.tempId) <= 0)
            MsgEvent.Broadcast(Event_Name.OnNotifyDelayReduceHP, new CoatardBattleInfo(E_UnitType.Player, disciple.tempId, disciple.StartHP, 0), FallsAfter);
    }

    /// <summary>A disciple who comes to the fight against the boss, when the server has decided that he falls in it. He strikes once he is seen.</summary>
    internal void CheckCombatStartBeforeLoadFinish(PlayerData playerData)
    {
        var run = TranscriptMgr.Instance;
        if (run.IsCombatEnd || SceneMgr.sceneType != E_SceneType.WorldBoss || !run.IsEnterCmobatPrepare || !run.IsSimulRoundCombat)
            return;
        if (DecidedFight is { } fight && fight.GetStartHPRoundByTempId((int)playerData.tempId) > 0
            && fight.GetMyCoatardBattleByTempId(playerData.tempId) <= 0)
            MsgEvent.Broadcast(Event_Name.OnNotifyDelayReduceHP,
                new CoatardBattleInfo(E_UnitType.Player, playerData.tempId, playerData.StartHP, 0), Chance.Range(1f, 2));
    }

    [ByName]
    void OnStartCalcuRoundDamage()
    {
        if (QVGlobalData.Instance.ChallengeEnemyCharOid == 0 || DecidedFight is not { } fight || !fight.IsCanNextRound())
            return;
        HasRoundBegun = true;
        fight.StartReduceHPRound();
    }

    /// <summary>The wave that is fought appears, and the next one is loaded meanwhile.</summary>
    void OnStartEnterCombat()
    {
        var run = TranscriptMgr.Instance;
        ShowMonsters();
        if (run.IsHasWave())
            run.PreSpawnNextWave();
        run.BeginFight();
    }
}
