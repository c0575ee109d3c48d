namespace Client;

// How a fight ends: the scripts are told, and everybody cheers or hangs his head.
sealed partial class SpawnerManager
{
    /// <summary>Those who have won cheer, the others grieve.</summary>
    /// <param name="isRobot">The opponents are disciples of another school.</param>
    [LuaBound]
    public void SetCombatEndUnitState(bool isVictory, bool isRobot, string victoryAnimName, string failureAnimName)
    {
        Pose<QVPlayerAIController>(GameConst.CombatPlayerTag, isVictory);
        if (isRobot)
            Pose<QVRobotAIController>(GameConst.RobotTag, !isVictory);
        else
            Pose<QVMonsterAIController>(GameConst.EnemyTag, !isVictory);

        void Pose<T>(string tag, bool hasWon) where T : QVAIController
        {
            foreach (var unit in World.AllTagged(tag))
            {
                if (unit.Get<T>() is not { IsDead: false } fighter)
                    continue;
                fighter.StopAttackAction(); // or it would go on with the fight when it has caught its breath
                fighter.ChangeState(hasWon ? E_AIFSMState.CombatVictory : E_AIFSMState.CombatFailure, hasWon ? victoryAnimName : failureAnimName);
            }
        }
    }

    void OnTranscriptPlayerAllDead()
    {
        if (TranscriptMgr.Instance.sceneType == E_SceneType.WorldBoss)
        {
            LogUtil.Log("参加世界boss时弟子全部死亡=------");
            ShowBossResult();
        }
        else
        {
            TellEnd("CombatManager.OnTranscriptPlayerAllDead");
        }
    }

    void OnTranscriptRobotAllDead()
    {
        int ended = Run, team = QVGlobalData.Instance.TrackTeamId;
        TellEnd("CombatManager.OnTranscriptRobotAllDead");
        if (ended != Run)
            return;
        RobotDataMgr.Instance.ClearAllData();
        PlayerDataMgr.Instance.RemoveTeamData(team);
    }

    void TellEnd(string function) =>
        Util.CallMethod(function, QVGlobalData.Instance.ChallengeEnemyCharOid, TranscriptMgr.Instance.sceneType, SceneMgr.sceneID);

    static void ShowBossResult() => Util.CallMethod("ActivityManager.ShowBossHurtTip",
        ActivityMgr.Instance.TryGetActivityData(ACTIVITY_TYPE.AT_WORLDBOSS, out var boss) ? boss.actId : 0);
}
