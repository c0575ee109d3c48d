using Tests.Interface;

namespace Tests.Combat;

/// <summary>What blows do to those who stand in a fight, seen from outside: hit points, bars and who is left.</summary>
public class FighterTests : HeadTest
{
    readonly List<string> events = [];

    public FighterTests()
    {
        Scene.sceneType = E_SceneType.Transcript;
        foreach (string name in new[] { Event_Name.OnTranscriptMonsterDead, Event_Name.OnTranscriptPlayerDead, Event_Name.OnCharDead })
            MsgEvent.AddListener<SceneObject>(name, fallen => events.Add($"{name} {fallen.Name}"));
    }

    static MonsterCombatCtrl Monster(string uid, long hp = 100)
    {
        var monster = Fighter<MonsterCombatCtrl, QVMonsterAIController>(uid, new MonsterData { uid = uid, name = uid });
        monster.ResetHP(hp, hp);
        return monster;
    }

    static PlayerCombatCtrl Disciple(string uid, long hp = 100) =>
        Fighter<PlayerCombatCtrl, QVPlayerAIController>(uid, new PlayerData { uid = uid, name = uid, StartHP = hp });

    static T Fighter<T, TMind>(string uid, UnitData record) where T : CombatUnitCtrl, new() where TMind : QVAIController, new()
    {
        var holder = new SceneObject(uid);
        new SceneObject("Model", holder.Transform).Add<SkinnedView>().Originals = [new Material(GameUtil.FindShader("Simple"))];
        var mind = holder.Add<TMind>();
        mind.Init(uid, 1, E_UnitType.None);
        mind.EnsureStarted();
        var fighter = holder.Add<T>();
        fighter.Init(record, record is MonsterData ? E_ObjectType.NormalMonster : E_ObjectType.None, true);
        return fighter;
    }

    static void Strike(string by, string whom, long value, E_DamageType type = E_DamageType.Attack) =>
        MsgEvent.Broadcast(Event_Name.OnReceiveObjectDamage, new QVDamageData { anUuid = by, beUuid = whom, value = value, damageType = type });

    static string? Bar(string uid, string bar) =>
        Units.TryGetHeadInfo(uid, out var view) && Part<UIProgressBar>(view.mainView, bar) is { Visible: true } shown ? $"{shown.Maximum:0}" : null;

    [Theory]
    [InlineData("d", "m", 30, E_DamageType.Attack, 70)]
    [InlineData("d", "m", 30, E_DamageType.Knock, 70)]
    [InlineData("d", "m", 30, E_DamageType.Dodge, 100)]
    [InlineData("n", "m", 30, E_DamageType.Auxiliary, 130)]
    [InlineData("m", "m", 30, E_DamageType.Auxiliary, 100)]
    [InlineData("d", "other", 30, E_DamageType.Attack, 100)]
    public void Only_what_is_meant_for_a_unit_changes_it(string by, string whom, long value, E_DamageType type, long left)
    {
        var monster = Monster("m");
        Strike(by, whom, value, type);
        Assert.Equal((left, "100"), (monster.hp, Bar("m", "bloodbarEnemy")));
    }

    [Fact]
    public void The_fallen_leave_nothing_behind()
    {
        TranscriptMgr.Instance.monsterCount = 2;
        var fallen = Monster("m");
        Monster("n");
        Strike("d", "m", 250);
        Strike("n", "m", 30, E_DamageType.Auxiliary);
        Assert.Equal(0, fallen.hp);
        Assert.Equal(["OnCharDead m", "OnTranscriptMonsterDead m"], events);
        Assert.False(Units.ContainsKey("m"));
        Assert.True(Units.ContainsKey("n"));
        Assert.Equal(E_AIFSMState.Dead, World.Find("m")!.Get<QVAIController>()!.AIFSMMgr.CurFSMState);
    }

    [Fact]
    public void A_mount_goes_with_its_rider()
    {
        var rider = Disciple("d");
        var mount = new SceneObject("mount");
        rider.Transform.SetParent(mount.Transform);
        rider.aiController!.SetCombatRideInfo(mount.Transform);
        Strike("m", "d", 200);
        rider.DelayHideObj();
        Assert.False(mount.Active);
    }

    [Fact]
    public void Whoever_comes_out_of_a_pool_is_somebody_new()
    {
        var first = Monster("m");
        var pool = Pools.Create("Monster");
        pool.Add(new PoolTemplate("fox", first.Object));
        Strike("d", "m", 100);
        first.DelayHideObj();
        Assert.False(first.Object.Active);

        var second = pool.Spawn("fox")!.Get<MonsterCombatCtrl>()!;
        second.aiController!.Init("n", 2, E_UnitType.None);
        second.Init(new MonsterData { uid = "n" }, E_ObjectType.NormalMonster, true);
        second.ResetHP(50, 50);
        Strike("d", "m", 10);
        Strike("d", "n", 10);
        Assert.Equal(40, second.hp);
        Assert.NotEqual(E_AIFSMState.Dead, second.aiController!.AIFSMMgr.CurFSMState);
        second.DelayHideObj();
        Assert.Equal((false, pool.Transform), (second.Object.Active, second.Transform.Parent));
    }

    [Fact]
    public void The_last_disciple_of_a_known_adventure_cannot_be_hit()
    {
        var disciple = Disciple("d");
        Assert.Equal((100, "100"), (disciple.hp, Bar("d", "bloodbar")));
        var run = TranscriptMgr.Instance;
        run.sceneType = E_SceneType.Transcript;
        run.EnqueuePlayerData(new PlayerData());
        run.EnqueuePlayerData(new PlayerData());
        Strike("m", "d", 10);
        Assert.Equal(90, disciple.hp);
        run.InitTranscriptPlayers();
        Strike("m", "d", 10);
        Assert.Equal(90, disciple.hp);
        PlayerDataMgr.Instance.CreateTeam(QVGlobalData.Instance.TrackTeamId = 300, 10, E_TeamBattleType.Out).isFirstTran = true;
        Strike("m", "d", 10);
        Assert.Equal(80, disciple.hp);
    }

    [Fact]
    public void A_finishing_blow_spares_those_who_have_not_appeared()
    {
        var disciple = Disciple("d");
        var here = Monster("m");
        var next = Monster("next");
        next.Transform.Find("Model")!.LocalPosition = GameConst.preSpawnPos;
        MsgEvent.Broadcast(Event_Name.OnSeckillingEnemy, disciple.Object, E_UnitType.Player);
        Assert.Equal((0, 100, 100), (here.hp, next.hp, disciple.hp));
    }

    [Fact]
    public void A_battle_that_is_decided_shows_each_hit_in_its_time()
    {
        int shown = 0;
        MsgEvent.AddListener(Event_Name.OnRoundReduceHPFinish, () => shown++);
        TranscriptMgr.Instance.IsSimulRoundCombat = true;
        var monster = Monster("m");
        monster.unitData.tempId = 7;
        Strike("d", "m", 30);
        foreach (uint other in new uint[] { 7, 8 })
            MsgEvent.Broadcast(Event_Name.OnNotifyDelayReduceHP, new CoatardBattleInfo(E_UnitType.Monster, other, 90, 50), 0.5f);
        App.RunFrames(10);
        Assert.Equal((100, 0), (monster.hp, shown));
        App.RunFrames(10);
        Assert.Equal((60, 0), (monster.hp, shown));
        App.RunFrames(15);
        Assert.Equal(1, shown);
        MsgEvent.Broadcast(Event_Name.OnNotifyDelayReduceHP, new CoatardBattleInfo(E_UnitType.Monster, 7, 50, 0), 0f);
        App.RunFrames(2);
        Assert.Equal(0, monster.hp);
        Assert.Equal(["OnCharDead m", "OnTranscriptMonsterDead m"], events);
    }

    [Fact]
    public void A_hit_flashes_and_stone_comes_off_again()
    {
        var monster = Monster("m");
        var view = monster.Object.Below<SkinnedView>()!;
        var worn = view.Originals;
        Strike("d", "m", 1);
        Assert.NotEqual(0, view.Overrides!.GetNumber("_Flash"));
        App.RunFrames(10);
        Assert.Equal(0, view.Overrides.GetNumber("_Flash"));
        MsgEvent.Broadcast(Event_Name.OnShiHuaBuffEffect, "m", true);
        Assert.NotSame(worn[0], view.Originals[0]);
        MsgEvent.Broadcast(Event_Name.OnShiHuaBuffEffect, "m", true);
        MsgEvent.Broadcast(Event_Name.OnShiHuaBuffEffect, "m", false);
        Assert.Same(worn[0], view.Originals[0]);
    }

    [Fact]
    public void Whoever_falls_before_he_has_arrived_holds_up_nobody()
    {
        int allThere = 0;
        MsgEvent.AddListener(Event_Name.OnMovePlayersCombatUnitEnd, () => allThere++);
        var fallen = Disciple("a");
        var walking = Disciple("b");
        QVCombatMgr.Instance.SetMoveingPlayerCombatUnit(2);
        Strike("m", "a", 200);
        fallen.OnRideMoveEnd(1, new Vector3(-1), new SceneObject("mount"));
        Assert.Equal((0, 0), (allThere, World.All<SimpleMoveToTarget>().Count));
        Assert.Null(World.Find("mount"));
        walking.OnRideMoveEnd(1, new Vector3(-1, 120, -1), null);
        Assert.Equal(E_AIFSMState.MoveTarget, walking.aiController!.AIFSMMgr.CurFSMState);
        Assert.Same(walking.Transform, TranscriptMgr.Instance.followTarget);
        walking.aiController!.moveToTarget.FinishPath();
        Assert.Equal(1, allThere);
        Assert.Equal(120, walking.Transform.LocalEuler.Y, 0.01f);
    }

    [Fact]
    public void Whoever_is_taken_out_of_a_fight_on_his_way_arrives_nowhere()
    {
        int allThere = 0;
        MsgEvent.AddListener(Event_Name.OnMovePlayersCombatUnitEnd, () => allThere++);
        var spawner = LuaHelper.GetSpawnerManager()!;
        spawner.CheckGroupGo();
        QVCombatMgr.Instance.SetMoveingPlayerCombatUnit(1);
        Disciple("d").OnRideMoveEnd(1, new Vector3(-1), null);
        Assert.Equal(1, spawner.playersGroup!.Transform.ChildCount);
        spawner.ClearSchoolBattleData();
        App.RunFrames(5);
        Assert.Equal((0, 0), (spawner.playersGroup.Transform.ChildCount, allThere));
    }

    [Theory]
    [InlineData(0, 4, "CombatPlayer", false, true)]
    [InlineData(0, -4, "CombatPlayer", false, false)]
    [InlineData(0, 12, "CombatPlayer", false, false)]
    [InlineData(4, 3, "CombatPlayer", false, false)]
    [InlineData(0, 4, "Enemy", false, false)]
    [InlineData(0, 4, "CombatPlayer", true, false)]
    public void Eyes_see_enemies_before_them_but_not_through_walls(float x, float z, string tag, bool hasWall, bool isSeen)
    {
        var guard = Monster("m");
        var eyes = guard.Object.Add<QVSightSensor>();
        var met = new SceneObject("met") { Tag = tag };
        met.Transform.Position = new Vector3(x, 0, z);
        met.Add<BoxShape>().Size = new Vector3(1, 3, 1);
        met.Add<QVSightTrigger>();
        if (hasWall)
        {
            var wall = new SceneObject("wall");
            wall.Transform.Position = new Vector3(0, 0, 2);
            wall.Add<BoxShape>().Size = new Vector3(3, 3, 0.2f);
        }
        App.RunFrames(5);
        Assert.Equal(isSeen ? met : null, eyes.perceiveGo);
        Assert.Equal(isSeen ? met : null, guard.aiController!.SharingBlackboard.trackGO);
        MsgEvent.Broadcast(Event_Name.OnCharDead, met);
        Assert.Null(eyes.perceiveGo);
    }

    [Fact]
    public void Sounds_are_heard_for_a_moment_and_remembered_for_some_seconds()
    {
        var guard = Monster("m");
        guard.Object.Add<QVSoundSensor>();
        var memory = guard.Object.Add<QVSenseMemory>();
        App.RunFrames(2);
        var sound = new SceneObject("sound").Add<QVSoundTrigger>();
        sound.Transform.Position = new Vector3(3, 0, 0);
        sound.radius = 2;
        App.RunFrames(1);
        Assert.Equal(Vector3.Zero, guard.aiController!.moveToTarget.targetPos);
        sound.radius = 5;
        App.RunFrames(1);
        Assert.Equal(sound.Transform.Position, guard.aiController.moveToTarget.targetPos);
        App.RunFrames(3);
        sound.Transform.Position = new Vector3(1, 0, 0);
        App.RunFrames(3);
        Assert.Equal(3, guard.aiController.moveToTarget.targetPos.X);

        memory.Add(sound.Object, E_SensorType.Sound);
        App.RunFrames(60);
        memory.Add(sound.Object, E_SensorType.Sound);
        App.RunFrames(90);
        Assert.Single(memory.memoryList);
        App.RunFrames(40);
        Assert.Empty(memory.memoryList);
    }
}
