using System.Collections;

namespace Client;

// From one wave to the next, and what the scripts hear of it. The next wave is loaded ahead; its fight begins when it is there
// and the disciples have come to it.
sealed partial class SpawnerManager
{
    const float WalkAfter = 0.5f;
    const string TriggerTag = "CombatTrigger";

    bool awaitsWave, awaitsWalk;
    Routine? walk;

    /// <summary>Marks where the disciples line up for the current wave.</summary>
    internal static CombatTrigger? FindWaveTrigger() => World.AllTagged(TriggerTag).Select(thing => thing.Get<CombatTrigger>())
        .FirstOrDefault(trigger => trigger?.waveIndex == TranscriptMgr.Instance.curSpawnID);

    /// <summary>A wave is fired: its monsters are queued.</summary>
    void OnSpawnTrigger(SpawnTrigger spawnTrigger, bool isPreSpawnData)
    {
        int monsterSceneId = SceneData.Find(spawnTrigger.sceneID)?.MonsterSceneId ?? 0;
        if (monsterSceneId < 1)
        {
            LogUtil.LogWarning("该场景没有配置对应的场景怪物表：" + SceneMgr.sceneID);
            return;
        }
        using var wave = DataTableMgr.GetDeepData(monsterSceneId, PeopleTable, "szPointMonster", spawnTrigger.spawnID);
        int total = 0;
        foreach (object? entry in wave?.ToArray() ?? [])
        {
            using var monster = entry as LuaTable;
            if (monster != null)
                total += QueueMonsters(spawnTrigger, monster, isPreSpawnData);
        }
        QVGlobalData.Instance.AddPreLoadModelCount((ushort)total);
        if (isPreSpawnData)
            QVCombatMgr.Instance.CreatePreSetUpData(E_TeamUnitType.Monster, (ushort)total);
        else
            TranscriptMgr.Instance.AddMonsterCount(total);
    }

    int QueueMonsters(SpawnTrigger trigger, LuaTable entry, bool isPreSpawnData)
    {
        uint id = (uint)entry.Whole("id");
        int count = entry.Whole("count");
        if (BiologyRow.Require(id) is not { } row)
            return 0;
        bool hasCell = entry["index"] != null;
        for (int i = 0, number = 0; i < count; i++)
        {
            var record = new MonsterData
            {
                tempId = id, level = row.Level, name = row.Name, title = row.Title, modelID = row.ModelId, objectType = row.Type,
                uid = FreeUid($"{id}_{row.Level}_{trigger.spawnID}_", ref number),
                initGridIndex = hasCell ? entry.Whole("index") : trigger.gridIndex, isSpePosSpawn = hasCell, patroRadius = trigger.spawnRadius,
                patrolRelativePoint = trigger.Transform.Position, patrolIgnoreAxis = IgnoreAxis.Y, isPreSpawnData = isPreSpawnData,
            };
            MonsterDataMgr.Instance.EnqueueData(record);
            PreSpawnData.InitSpawnDatas(SceneMgr.sceneID, row.Type, (short)trigger.spawnID);
        }
        return Math.Max(count, 0);
    }

    /// <summary>A wave may list a monster twice or come again, and two of one uid would share their blows.</summary>
    static string FreeUid(string start, ref int number)
    {
        var monsters = MonsterDataMgr.Instance;
        string uid;
        do
            uid = start + number++;
        while (monsters.ContainsData(uid) || monsters.MonsterDataList.Any(waiting => waiting.uid == uid));
        return uid;
    }

    /// <summary>The last monster has fallen.</summary>
    void OnTranscriptWaveEnd()
    {
        var run = TranscriptMgr.Instance;
        var fight = QVCombatMgr.Instance;
        bool isLoadedAhead = fight.IsWaveOnItsWay(E_TeamUnitType.Monster);
        if (isLoadedAhead || run.IsHasWave())
        {
            if (!isLoadedAhead)
                run.PreSpawnNextWave();
            awaitsWave = awaitsWalk = true;
            StartMoveWavePoint(2, 2);
            Util.CallMethod("CombatManager.UpdateTranscriptWaveInfo", run.curSpawnID, run.GetTotalWaveCount());
            return;
        }
        int team = QVGlobalData.Instance.TrackTeamId;
        if (run.sceneType == E_SceneType.WorldBoss)
        {
            LogUtil.Log("参加世界boss时世界boss死亡=------");
            ShowBossResult();
        }
        else if (PlayerDataMgr.Instance.TryGetTeam(team, out var squad) && squad.isFirstTran)
        {
            Util.CallMethod("CombatManager.OnTranscriptWaveEnd", team, SceneMgr.sceneID);
        }
        else if (team >= 0)
        {
            fight.RemoveSetUpData(E_TeamUnitType.Monster);
            run.RandomSpawnWave(isPreSpawnData: false, isRepeatSpawn: true);
        }
    }

    /// <summary>
    /// The wave that was loaded ahead comes on when all of it is there and the disciples have come to it. Before that the last
    /// blows at the wave before would find it.
    /// </summary>
    internal void TakeUpNextWave()
    {
        if (!awaitsWave || awaitsWalk || !QVCombatMgr.Instance.IsHasPreSetUpData(E_TeamUnitType.Monster))
            return;
        awaitsWave = false;
        var lineUp = QVCombatMgr.Instance.ResetPreSetUpData(E_TeamUnitType.Monster)!;
        TranscriptMgr.Instance.AddMonsterCount(lineUp.Units.Count(unit => unit.isLive));
        TellArrival();
    }

    /// <summary>Leads the disciples to the current wave, the nearest first.</summary>
    [LuaBound]
    public void StartMoveWavePoint(int spacColum, int spacRow)
    {
        StopRoutine(walk);
        walk = StartRoutine(OnStartMoveWavePoint(spacColum, spacRow));
    }

    IEnumerator OnStartMoveWavePoint(int spacColum, int spacRow)
    {
        if (QVGlobalData.Instance.riskBornWavePoint >= 1)
        {
            // they have appeared at this wave
            QVGlobalData.Instance.riskBornWavePoint = 0;
            NotifyStartEnterCombat();
            yield break;
        }
        var run = TranscriptMgr.Instance;
        var trigger = FindWaveTrigger();
        int cell = trigger?.gridIndex ?? run.GetCurWaveGridIndex();
        var goal = trigger?.Transform.Position ?? run.GetCurWavePoint();
        yield return new WaitSeconds(WalkAfter);
        QVPlayerAIController[] walkers = [.. World.AllTagged(GameConst.CombatPlayerTag).Select(thing => thing.Get<QVPlayerAIController>())
            .OfType<QVPlayerAIController>().Where(CanWalk).OrderBy(walker => Vector3.Distance(walker.Transform.Position, goal))];
        yield return null;
        QVCombatMgr.Instance.SetMoveingPlayerCombatUnit((ushort)walkers.Length);
        if (walkers.Length == 0)
            OnMovePlayersCombatUnitEnd();
        foreach (var walker in walkers)
        {
            if (!CanWalk(walker))
            {
                QVCombatMgr.Instance.EndMoveingPlayerCombatUnit();
                continue;
            }
            if (walker.Transform.Find("Model") is { } model)
                model.LocalPosition = Vector3.Zero;
            if (!run.IsHasFollowTarget())
            {
                run.followTarget = walker.Transform;
                CameraController.Instance?.SetFollowTarget(walker.Transform);
            }
            walker.MoveToTargetSetUp(cell, spacColum, spacRow);
            yield return null;
        }
    }

    void OnMovePlayersCombatUnitEnd()
    {
        awaitsWalk = false;
        if (SceneMgr.sceneType == E_SceneType.SchoolQieCuo)
            ShowOpponents();
        else if (awaitsWave)
            TakeUpNextWave();
        else
            TellArrival();
    }

    void ForgetWave() => awaitsWave = awaitsWalk = false;

    void TellArrival() => Util.CallMethod("CombatManager.OnMoveCombatUnitEnd", SceneMgr.sceneType, SceneMgr.sceneID);

    static bool CanWalk(QVPlayerAIController walker) =>
        walker.IsAlive() && walker.AIFSMMgr.CurFSMState is not (E_AIFSMState.Dead or E_AIFSMState.CombatFailure);
}
