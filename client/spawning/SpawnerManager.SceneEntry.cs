using System.Collections;

namespace Client;

// Who stands in a scene when the player enters it: people in the school and its rooms, fighters elsewhere.
sealed partial class SpawnerManager
{
    const string PeopleTable = "SceneBiologyTemplate";
    const string EffectMap = "BuildABs/Config/Action/aSkillEffectMap", CommonEffects = "BuildABs/Config/Effect/eCommonCombat",
        SkillEffects = "BuildABs/Config/Effect/eCommonSkill";

    Routine? preload;

    void OnStartPreLoadModel(int sceneID)
    {
        if (SceneData.Find(sceneID) is not { } scene)
            return;
        CheckGroupGo();
        SceneMgr.sceneType = scene.Type;
        if (scene.MonsterSceneId < 1)
            return;
        using var points = DataTableMgr.GetData(scene.MonsterSceneId, PeopleTable, "szPoint");
        ScenePoint[] places = [.. (points?.ToArray() ?? []).Select((point, i) => new ScenePoint(i + 1, point as LuaTable))];
        if (scene.Type is E_SceneType.Main or E_SceneType.Indoor)
        {
            npcs.GiveUp();
            foreach (var place in places)
                QueueNpcs(scene.MonsterSceneId, place);
        }
        StopRoutine(preload);
        preload = StartRoutine(StartPreLoadTranModel(sceneID, scene.Type, places));
    }

    void OnLoadSceneEnd(bool isReloaded, string sceneRes) => StartRoutine(CheckPreSpawnDataFinish());

    IEnumerator StartPreLoadTranModel(int sceneID, E_SceneType type, ScenePoint[] places)
    {
        var run = TranscriptMgr.Instance;
        run.sceneType = type;
        if (type is E_SceneType.Main or E_SceneType.Indoor)
        {
            QVConfigMgr.Instance.ClearEffectMap();
            foreach (string bundle in (string[])[EffectMap, CommonEffects, SkillEffects])
                ResManager.UnloadUnuseAssetBundle(bundle, true);
            yield break;
        }
        // each scene has a new fight, which needs them again
        LoadList<SkillEffectMapAgent>(EffectMap, QVConfigMgr.Instance.ResetSkillEffectMapData);
        LoadList<EffectAgent>(CommonEffects, list => QVCombatMgr.Instance.SetEffectAgent(list));
        LoadList<EffectAgent>(SkillEffects, list => QVCombatMgr.Instance.SetSkillEffectAgent(list));
        yield return null;

        if (type == E_SceneType.WaveTranscript)
        {
            foreach (var place in places)
                MakeWave(sceneID, place);
        }
        if (QVGlobalData.Instance.TrackTeamId >= 0)
            QueueDisciples(run, sceneID, type);
        (run.IsInitTranInfo, run.trackedTeam) = (true, QVGlobalData.Instance.TrackTeamId);
        LogUtil.Log($"要孵化的弟子和机器人数量:{run.GetPlayerLiveCount()}   robotCount:{run.GetRobotLiveCount()}   {QVGlobalData.Instance.preLoadModelCount}");
    }

    void QueueDisciples(TranscriptMgr run, int sceneID, E_SceneType type)
    {
        var state = QVGlobalData.Instance;
        if (!PlayerDataMgr.Instance.TryGetTeam(state.TrackTeamId, out var team))
            LogUtil.LogWarning("SpawnerManager.OnStartPreLoadModel:尝试去获取一个不存在的队伍数据:" + state.TrackTeamId);
        run.InitTranscriptPlayers(team, sceneID);
        LogUtil.Log($"要跟随的队伍：{state.TrackTeamId}   当前队伍成员个数：{run.GetPlayerDataCount()}");
        state.AddPreLoadModelCount(run.GetPlayerLiveCount());
        if (type is E_SceneType.SchoolQieCuo or E_SceneType.Other)
        {
            run.InitTranscriptRobots(sceneID);
            state.AddPreLoadModelCount(run.GetRobotLiveCount());
            QVCombatMgr.Instance.SetMoveingPlayerCombatUnit(run.GetPlayerLiveCount());
            Util.CallMethod("Game.OnStartPreLoadTranModel", type, SceneMgr.sceneID);
        }
        if (type != E_SceneType.WaveTranscript)
            return;
        short first = Util.CallMethod("CombatManager.InitTranscriptWave", run.GetTotalWaveCount()) is [double wave, ..] ? (short)wave : (short)1;
        state.riskBornWavePoint = (short)(first - 1);
        run.SpawnSpecWave(first, 2);
    }

    void LoadList<T>(string bundle, Action<T> take) where T : EngineObject
    {
        int begun = Run;
        ResManager.LoadAssetAsync(bundle, bundle[(bundle.LastIndexOf('/') + 1)..], asset =>
        {
            if (asset is T list && begun == Run)
                take(list);
        });
    }

    void MakeWave(int sceneID, ScenePoint place)
    {
        var wave = new SceneObject("Wave_" + place.Number, spawnGroup.OrNull()?.Transform);
        wave.Transform.Position = QVCombatGridMgr.Instance.GetWorldCenterPosByIndex(place.Cell) with { Y = place.Height };
        wave.Add<SpawnTrigger>().Init(place.Number, place.Radius, place.Cell, sceneID);
        TranscriptMgr.Instance.AddWave(wave);
    }

    void QueueNpcs(int monsterSceneId, ScenePoint place)
    {
        using var who = DataTableMgr.GetDeepData(monsterSceneId, PeopleTable, "szPointMonster", place.Number, 1);
        var spot = GridManager.Instance.GetWorldCenterPosByIndex(place.Cell) with { Y = place.Height };
        for (int i = who?.Whole("count") ?? 0; i > 0; i--)
            QueueNpc((uint)who!.Whole("id"), place.Cell, spot);
    }

    void QueueNpc(uint id, int cell, Vector3 place)
    {
        if (BiologyRow.Require(id) is { Type: E_ObjectType.Npc or E_ObjectType.RambleNPC } row)
            m_npcDatas.Enqueue(new NpcData
            {
                objectType = row.Type, tempId = id, gridIndex = cell, position = place, rotation = new Vector3(0, row.Rotation, 0), isOpen = false,
                name = row.Title.Length == 0 ? row.Name : $"「{row.Title}·{row.Name}」",
            });
    }

    /// <summary>A point of a scene at which somebody stands or a wave appears. They count from 1.</summary>
    readonly record struct ScenePoint(int Number, int Cell, int Radius, float Height)
    {
        public ScenePoint(int number, LuaTable? point) : this(number, 0, 0, 0)
        {
            if (point == null)
                return;
            using (point)
                (Cell, Radius, Height) = (point.Whole("iPosIndex"), point.Whole("r"), point.Number("y"));
        }
    }
}
