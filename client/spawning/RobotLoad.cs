namespace Client;

/// <summary>Brings a disciple of another school into a fight.</summary>
sealed class RobotLoad(SpawnerManager spawner, LoadLane lane, RobotData record) : FighterLoad(spawner, lane, record)
{
    const string PlaceTable = "SceneBiologyTemplate";

    int cell;
    float height;

    protected override string PoolName => "Robot";

    protected override E_ObjectType Kind => E_ObjectType.Robot;

    protected override SceneObject? Group => Spawner.robotsGroup;

    protected override float Heading => SceneType == E_SceneType.Arena ? -90 : 0;

    protected override ModelRow? Prepare()
    {
        int modelId = DiscipleRow.Find(record.tempId)?.ModelId ?? 0, places = SceneData.Find(LuaHelper.GetSceneManager()!.sceneID)?.MonsterSceneId ?? 0;
        if (ModelRow.Find(modelId) is not { } look)
        {
            LogUtil.LogError("该模型表中找不到对应的数据，ID：" + modelId);
            return null;
        }
        using var point = LuaHelper.GetDataTableManager()!.GetDeepData(places, PlaceTable, "szPoint", 1);
        if (point == null)
        {
            LogUtil.LogError("场景生物配置表找不到对应的配置，ID：" + places);
            return null;
        }
        (cell, height) = (point.Whole("iPosIndex"), point.Number("y"));
        SpawnerManager.ResetPlayerSkillInfo(record);
        return look;
    }

    protected override TeamSetUpData FindLineUp() => QVCombatMgr.Instance.GetOrCreateSetUpData(E_TeamUnitType.Robot);

    protected override int TakePlace(TeamSetUpData lineUp, SceneObject holder) =>
        lineUp.AddSetUp(record.uid!, holder, QVGlobalData.Instance.ChallengeEnemyTeamId);

    protected override QVAIController AddController(SceneObject holder)
    {
        var controller = holder.GetOrAdd<QVRobotAIController>();
        controller.isPVP = SceneType is E_SceneType.Arena or E_SceneType.SchoolQieCuo;
        return controller;
    }

    protected override void Stand(QVAIController controller)
    {
        bool isRowDir = SceneType == E_SceneType.SchoolQieCuo;
        controller.Transform.Position = QVCombatGridMgr.Instance.GetCombatSetUpCenterPosByIndex(
            controller.setUpPos, cell, 1, 1, isRowDir, !isRowDir) with { Y = height };
    }

    protected override CombatUnitCtrl AddUnit(SceneObject holder)
    {
        var unit = holder.GetOrAdd<RobotCombatCtrl>();
        unit.Init(record, E_ObjectType.None, true);
        return unit;
    }

    protected override void Appear(QVAIController controller, Transform model) =>
        Spawner.SetPreSpawnData(record.uid!, model, controller.Transform.Position, Kind);

    protected override void GetOn(QVAIController controller, SceneObject mount)
    {
        mount.Transform.SetParent(controller.Transform, keepWorld: false);
        Util.Seat(mount, controller.animator!.Transform);
        controller.SetCombatRideInfo(controller.Transform, mount.Get<Animator>());
        PreSpawnData.ReplaceSpawnDataInfo(Kind, record.uid!, mount.Transform);
    }

    protected override void Miss() => TranscriptMgr.Instance.LoseRobot();
}
