namespace Client;

// People and fighters go with their scene. The roots stay.
sealed partial class SpawnerManager
{
    const float SchoolFollowRefY = -1.270999f;

    /// <summary>Clears the scene for a fight in the same place.</summary>
    public void ManualClearPrevSceneData()
    {
        ClearSchoolBattleData();
        OnClearPrevSceneData(0, 0);
    }

    /// <summary>Ends the run, with everybody in it and all that it still waits for, also one that was laid ready and never began.</summary>
    public void ClearSchoolBattleData() => EndRun(isReadyToo: true);

    /// <param name="isReadyToo">Otherwise what was laid ready stays for the scene that is coming.</param>
    void EndRun(bool isReadyToo)
    {
        var run = TranscriptMgr.Instance;
        if (run.IsInitTranInfo || run.trackedTeam != TranscriptMgr.NoTeam || isReadyToo && run.IsSimulRoundCombat)
        {
            var state = QVGlobalData.Instance;
            int team = run.trackedTeam;
            run.ClearData();
            PlayerDataMgr.Instance.ClearCanCombatPlayerFlags();
            PlayerDataMgr.Instance.RemoveTeamData(team);
            if (team == state.TrackTeamId)
            {
                PlayerDataMgr.Instance.RemoveTeamData(state.ChallengeEnemyTeamId);
                state.ClearTrackInfo();
            }
            RobotDataMgr.Instance.ClearAllData();
        }
        ForgetFighters();
    }

    /// <summary>Prepares a fight in the scene that is there already.</summary>
    public void OnStartEnterSceneCombat() => OnStartPreLoadModel(SceneMgr.sceneID);

    /// <summary>Prepares a fight among people who stay away meanwhile.</summary>
    public void ManualTriggerStartPreLoadModel(int sceneID)
    {
        npcGroup.OrNull()?.SetActive(false);
        specNpcGroup.OrNull()?.SetActive(false);
        OnStartPreLoadModel(sceneID);
    }

    void OnClearPrevSceneData(int preSceneID, int changeSceneID)
    {
        npcGroup.OrNull()?.SetActive(true);
        specNpcGroup.OrNull()?.SetActive(true);
        EndRun(isReadyToo: false);
        ForgetPeople();
        setPosPusInfo = null;
        QVCombatMgr.Destroy();
        ForgetCopies();
        HasReleased = false;
    }

    void OnManualBackMainScene(int prevSceneID, int changeSceneID)
    {
        OnClearPrevSceneData(prevSceneID, changeSceneID);
        OnStartPreLoadModel(changeSceneID);
        if (CameraController.Instance is { } rig)
            rig.defaultFollowRefY = SchoolFollowRefY;
        SchoolVisit.Instance.OutPayavisit();
    }

    void OnClearAllData() => ManualClearPrevSceneData();

    void OnStartNewbieStory(int storyID)
    {
        npcGroup.OrNull()?.SetActive(false);
        monsterGroup.OrNull()?.SetActive(false);
    }

    [LuaHidden]
    public void OnEndNewbieStory(int storyID)
    {
        npcGroup.OrNull()?.SetActive(true);
        specNpcGroup.OrNull()?.SetActive(true);
        monsterGroup.OrNull()?.SetActive(true);
    }

    void ForgetFighters()
    {
        Run++;
        if (!QVCombatMgr.IsNull)
            QVCombatMgr.Instance.SetMoveingPlayerCombatUnit(0); // whoever is on his way does not arrive
        StopAllRoutines();
        StopCalcuRoundDamage();
        ForgetWave();
        HasRoundBegun = false;
        PreSpawnData.ClearData();
        MonsterDataMgr.Instance.ClearAllData();
        foreach (var group in (SceneObject?[])[spawnGroup, playersGroup, monsterGroup, robotsGroup])
        {
            while (group.OrNull()?.Transform is { ChildCount: > 0 } all)
                all.Child(all.ChildCount - 1).Object.DestroyNow();
        }
        Pools.DestroyAll();
    }
}
