namespace Client;

/// <summary>Brings in the boss that all schools fight together. It is seen as soon as it is there.</summary>
/// <param name="scale">Of its size in the table, or of the point at which it stands.</param>
sealed class BossLoad(SpawnerManager spawner, LoadLane lane, MonsterData record, int cell, BiologyRow row, float scale)
    : FighterLoad(spawner, lane, record)
{
    static readonly Vector3 ViewOffset = new(29, 2, 11);

    protected override string PoolName => "Monster";

    protected override E_ObjectType Kind => E_ObjectType.WorldBoss;

    protected override SceneObject? Group => Spawner.monsterGroup;

    protected override float Heading => 0;

    protected override ModelRow? Prepare()
    {
        if (ModelRow.Find(record.modelID) is { } look)
            return look;
        LogUtil.LogError("该模型表中找不到对应的数据，ID：" + record.modelID);
        return null;
    }

    protected override void LoadModel(SceneObject holder, string name, Action<SceneObject?> callback) =>
        Spawner.LoadMonsterModel(holder, record, null, name, callback);

    protected override TeamSetUpData FindLineUp() => QVCombatMgr.Instance.GetOrCreateSetUpData(E_TeamUnitType.Monster);

    protected override QVAIController AddController(SceneObject holder) => holder.GetOrAdd<QVWorldBossAIController>();

    protected override void Stand(QVAIController controller) =>
        (controller.Transform.Position, controller.Transform.LocalScale) = (record.bornPoint, new Vector3(scale));

    protected override CombatUnitCtrl AddUnit(SceneObject holder)
    {
        holder.Name = record.uid!;
        var unit = holder.GetOrAdd<WorldBossCombatCtrl>();
        unit.Init(record, Kind, true);
        unit.StartDialog(row.FirstTalk, row.TalkEnd, row.TalkInterval);
        return unit;
    }

    protected override void Appear(QVAIController controller, Transform model)
    {
        model.Object.SetActive(true);
        ActivityMgr.Instance.RefreshActivityInfo(ACTIVITY_TYPE.AT_WORLDBOSS, record.uid!, cell, record.bornPoint.Y, controller.Object);
        CameraController.Instance?.SetFollowPosition(controller.Transform, ViewOffset, ConsiderAxis.None);
        CameraController.Instance?.SetFollowTarget(controller.Transform, ViewOffset, true, ConsiderAxis.None);
    }

    protected override void Miss() => TranscriptMgr.Instance.LoseMonster();
}
