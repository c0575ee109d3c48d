using System.Collections;

namespace Client;

// How a fight begins. One that the server has decided is shown round by round from then on.
sealed partial class SpawnerManager
{
    const float FirstRoundAfter = 0.5f, FallsAfter = 0.1f;

    /// <summary>The rounds have begun.</summary>
    bool m_isAlreadyEnterCombat;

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

    /// <summary>The first round, if it has not begun yet, never does.</summary>
    public void StopCalcuRoundDamage() => CancelCalls(nameof(OnStartCalcuRoundDamage));

    /// <summary>A disciple has come late: nobody waits for the hit he has missed, and if he has fallen by now he falls at once.</summary>
    internal void CatchUp(PlayerData disciple)
    {
        if (!TranscriptMgr.Instance.IsSimulRoundCombat || DecidedFight is not { } fight)
            return;
        if (m_isAlreadyEnterCombat && fight.IsHitPending(disciple.tempId))
            MsgEvent.Broadcast(Event_Name.OnRoundReduceHPFinish);
        if (fight.GetStartHPRoundByTempId((int)disciple.tempId) <= 0)
            MsgEvent.Broadcast(Event_Name.OnNotifyDelayReduceHP, new CoatardBattleInfo(E_UnitType.Player, disciple.tempId, disciple.StartHP, 0), FallsAfter);
    }

    [ByName]
    void OnStartCalcuRoundDamage()
    {
        if (QVGlobalData.Instance.ChallengeEnemyCharOid == 0 || DecidedFight is not { } fight || !fight.IsCanNextRound())
            return;
        m_isAlreadyEnterCombat = true;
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
