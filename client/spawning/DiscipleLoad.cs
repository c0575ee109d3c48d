namespace Client;

/// <summary>Brings a disciple into a fight.</summary>
sealed class DiscipleLoad(SpawnerManager spawner, LoadLane lane, PlayerData record) : FighterLoad(spawner, lane, record)
{
    SceneData? scene;
    string modelName = "";

    protected override string PoolName => "Player";

    protected override E_ObjectType Kind => E_ObjectType.Player;

    protected override SceneObject? Group => Spawner.playersGroup;

    protected override float Heading => SceneType == E_SceneType.Main ? 0 : 90;

    protected override ModelRow? Prepare()
    {
        if (Util.CallMethod("CoatardManager.GetModelInfoByTempId", record.tempId) is not [string { Length: > 0 } model, ..] names)
        {
            LogUtil.LogError("弟子模型表中找不到对应的数据，ID：" + record.tempId);
            return null;
        }
        SpawnerManager.ResetPlayerSkillInfo(record);
        scene = SceneData.Find(LuaHelper.GetSceneManager()!.sceneID);
        modelName = model;
        return new ModelRow(model, names.ElementAtOrDefault(1) as string ?? "");
    }

    protected override void LoadModel(SceneObject holder, string name, Action<SceneObject?> callback) => base.LoadModel(holder, name, model =>
    {
        if (model == null)
            LogUtil.Log($"SpawnerManager.LoadPlayer加载弟子时有数据已经空了-----。{holder}    {name}");
        callback(model);
    });

    protected override TeamSetUpData FindLineUp()
    {
        var lineUp = QVCombatMgr.Instance.GetOrCreateSetUpData(E_TeamUnitType.Player);
        LogUtil.Log($"SpawnerManager.LoadPlayer加载弟子---1122----》{record}  {modelName}  {lineUp}");
        return lineUp;
    }

    protected override int TakePlace(TeamSetUpData lineUp, SceneObject holder) =>
        lineUp.AddSetUp(record.uid!, holder, QVGlobalData.Instance.TrackTeamId);

    protected override QVAIController AddController(SceneObject holder)
    {
        holder.GetOrAdd<PlayerCombatCtrl>(); // hears of the end of his ride
        var controller = holder.GetOrAdd<QVPlayerAIController>();
        controller.isPVP = SceneType is E_SceneType.Arena or E_SceneType.SchoolQieCuo;
        return controller;
    }

    /// <summary>A rider waits for his mount, which stands in his place.</summary>
    protected override void Stand(QVAIController controller)
    {
        if (MountId < 1 || controller.moveToTarget.cacheTransform != controller.Transform)
            Spawner.SetTranPlayerBornPos((QVPlayerAIController)controller, record, StartCell(), SceneType == E_SceneType.Main, scene?.BornHeight ?? 0);
    }

    protected override void GetOn(QVAIController controller, SceneObject mount)
    {
        if (controller.Transform.Find("Model") is { } model)
            model.LocalPosition = Vector3.Zero;
        mount.Transform.SetParent(Spawner.playersGroup.OrNull()?.Transform, keepWorld: false);
        mount.Transform.LocalEuler = new Vector3(0, Heading, 0);
        Util.Seat(mount, controller.Transform);
        controller.SetCombatRideInfo(mount.Transform);
        Stand(controller);
        PreSpawnData.ReplaceSpawnDataInfo(Kind, record.uid!, mount.Transform);
    }

    protected override CombatUnitCtrl AddUnit(SceneObject holder)
    {
        var unit = holder.GetOrAdd<PlayerCombatCtrl>();
        unit.Init(record, E_ObjectType.None, true);
        LogUtil.Log($"SpawnerManager.LoadPlayer加载弟子完成{(IsCopy ? "-1122333--" : "---")}:{record}   m_isAlreadyEnterCombat:"
            + $"{Spawner.HasRoundBegun}    {TranscriptMgr.Instance.IsSimulRoundCombat}");
        PartEffects.Show(holder, record);
        return unit;
    }

    protected override void Appear(QVAIController controller, Transform model)
    {
        if (Spawner.HasReleased)
        {
            PreSpawnData.GiveUp(Kind);
            Spawner.Reveal(model, controller.Transform.Position, isLate: true);
        }
        else
        {
            Spawner.SetPreSpawnData(record.uid!, model, controller.Transform.Position, Kind);
        }
    }

    protected override void OnEnded()
    {
        Spawner.CatchUp(record);
        Spawner.CheckCombatStartBeforeLoadFinish(record);
    }

    /// <summary>In a fight between schools all are expected to ride in.</summary>
    protected override void Miss()
    {
        if (SceneType is E_SceneType.SchoolQieCuo or E_SceneType.Other)
            QVCombatMgr.Instance.EndMoveingPlayerCombatUnit();
        TranscriptMgr.Instance.LosePlayer();
    }

    /// <summary>A run that begins at a later wave begins at its place.</summary>
    int StartCell()
    {
        var state = QVGlobalData.Instance;
        if (state.riskBornWavePoint > 0 && state.riskBornWaveGridIndex < 1 && SpawnerManager.FindWaveTrigger() is { } trigger)
            state.riskBornWaveGridIndex = trigger.gridIndex;
        return state.riskBornWaveGridIndex > 0 ? state.riskBornWaveGridIndex : scene?.BornCell ?? 0;
    }
}
