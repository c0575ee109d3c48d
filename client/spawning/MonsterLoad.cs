namespace Client;

/// <summary>Brings a monster of a wave into a fight.</summary>
sealed class MonsterLoad(SpawnerManager spawner, LoadLane lane, MonsterData record) : FighterLoad(spawner, lane, record)
{
    BiologyRow? row;

    protected override string PoolName => "Monster";

    protected override int CulledAtOnce => 5;

    protected override E_ObjectType Kind => record.objectType;

    protected override SceneObject? Group => Spawner.monsterGroup;

    protected override float Heading => SceneType == E_SceneType.Main ? 0 : -90;

    protected override ModelRow? Prepare()
    {
        if (ModelRow.Find(record.modelID) is not { } look)
        {
            LogUtil.LogError("该模型表中找不到对应的数据，ID：" + record.modelID);
            return null;
        }
        MonsterDataMgr.Instance.AddData(record.uid!, record);
        row = BiologyRow.Find(record.tempId);
        SpawnerManager.ResetMonsterSkillInfo(record, Kind);
        return look;
    }

    protected override void LoadModel(SceneObject holder, string name, Action<SceneObject?> callback) =>
        Spawner.LoadMonsterModel(holder, record, null, name, callback);

    protected override TeamSetUpData FindLineUp() => AwaitedLineUp() ?? QVCombatMgr.Instance.GetOrCreateSetUpData(E_TeamUnitType.Monster);

    protected override QVAIController AddController(SceneObject holder) => holder.GetOrAdd<QVMonsterAIController>();

    protected override void Stand(QVAIController controller)
    {
        var grid = QVCombatGridMgr.Instance;
        var place = record.isSpePosSpawn ? grid.GetWorldCenterPosByIndex(record.initGridIndex) : grid.GetCombatSetUpCenterPosByIndex(
            controller.setUpPos, record.initGridIndex, 1, 1, SceneType == E_SceneType.Main, true);
        controller.Transform.Position = place with { Y = record.patrolRelativePoint.Y };
    }

    protected override CombatUnitCtrl AddUnit(SceneObject holder)
    {
        var unit = holder.GetOrAdd<MonsterCombatCtrl>();
        unit.Init(record, Kind, true);
        unit.StartDialog(row?.FirstTalk ?? 0, row?.TalkEnd ?? 0, row?.TalkInterval ?? 0);
        return unit;
    }

    protected override void Appear(QVAIController controller, Transform model)
    {
        Spawner.SetPreSpawnData(record.uid!, model, controller.Transform.Position, Kind);
        if (TranscriptMgr.Instance.IsFighting)
            Spawner.ShowMonsters();
    }

    protected override void OnEnded() => Spawner.TakeUpNextWave();

    protected override void Miss()
    {
        if (!record.isPreSpawnData)
            TranscriptMgr.Instance.LoseMonster();
        else if (LineUp == null && AwaitedLineUp() is { } awaited)
            awaited.fillCount--;
    }

    /// <summary>That of a wave which is loaded ahead.</summary>
    TeamSetUpData? AwaitedLineUp() => record.isPreSpawnData ? QVCombatMgr.Instance.GetPreSetUpData(E_TeamUnitType.Monster) : null;
}
