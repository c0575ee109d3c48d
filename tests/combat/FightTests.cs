namespace Tests.Combat;

public class FightTests
{
    readonly List<string> told = [];

    void Hear(params string[] events)
    {
        foreach (string name in events)
            MsgEvent.AddListener<SceneObject>(name, fallen => told.Add($"{name} {fallen.Name}"));
    }

    [Fact]
    public void Two_fight_until_one_falls()
    {
        using var fight = new PlayedFight();
        var disciple = fight.AddDisciple(20, 14, life: 1000, strength: 60);
        var monster = fight.AddMonster(20, 20, life: 300);
        Hear(Event_Name.OnCharDead, Event_Name.OnTranscriptMonsterDead, Event_Name.OnTranscriptPlayerDead);
        fight.Begin();
        Assert.Equal(disciple.Object, monster.SharingBlackboard.trackGO);

        // they walk towards each other, and the blow lands when the blade does
        Assert.True(App.RunUntil(() => monster.fsmState == E_AIFSMState.Attacking, 120));
        float ordered = Clock.Now;
        Assert.Equal(1000, PlayedFight.LifeOf(disciple));
        Assert.InRange(Vector3.Distance(disciple.cacheTranform.Position, monster.cacheTranform.Position), 1, 6);
        Assert.True(App.RunUntil(() => PlayedFight.LifeOf(disciple) < 1000, 60));
        Assert.InRange(Clock.Now - ordered, 0.5f, 0.8f);

        // both strike again and again, the disciple with all he knows
        var used = new HashSet<int>();
        Assert.True(App.RunUntil(() => used.Add(disciple.SharingBlackboard.fireSkillId) && monster.IsDead || monster.IsDead, 30 * 30));
        Assert.Superset(new HashSet<int> { 11, 12 }, used);
        Assert.InRange(PlayedFight.LifeOf(disciple), 100, 880);
        Assert.Equal(["OnCharDead m0", "OnTranscriptMonsterDead m0"], told);
        Assert.Null(disciple.SharingBlackboard.trackGO);
        Assert.False(QVCombatMgr.Instance.GetOrCreateSetUpData(E_TeamUnitType.Monster).IsHasLiveData());

        // nothing makes him get up
        MsgEvent.Broadcast(Event_Name.OnPauseCombat, true);
        MsgEvent.Broadcast(Event_Name.OnPauseCombat, false);
        App.RunFrames(60);
        Assert.Equal((E_AIFSMState.Dead, true), (monster.fsmState, monster.animator!.IsInState("Base Layer.dead")));
        Assert.Empty(fight.Errors);
    }

    [Theory]
    [InlineData(5, 20)]
    [InlineData(20, 5)]
    public void In_a_crowd_nobody_stands_about(int disciples, int monsters)
    {
        using var fight = new PlayedFight();
        fight.Face(disciples, monsters, life: 2000, strength: 20);
        fight.Begin();
        var all = fight.Disciples.Concat(fight.Monsters).ToArray();
        var busy = all.ToDictionary(unit => unit, unit => (At: Clock.Now, Place: unit.cacheTranform.Position));
        for (int frame = 0; frame < 60 * 30; frame++)
        {
            App.RunFrames(1);
            if (fight.Disciples.TrueForAll(unit => unit.IsDead) || fight.Monsters.TrueForAll(unit => unit.IsDead))
                break;
            foreach (var unit in all)
            {
                var place = unit.cacheTranform.Position;
                if (unit.IsDead || !unit.IsCanAttack || Vector3.Distance(place, busy[unit].Place) > 0.1f)
                    busy[unit] = (Clock.Now, place);
                Assert.True(Clock.Now - busy[unit].At < 5, $"{unit.uuid} stands about, {unit.fsmState}");
            }
        }
        Assert.Contains(all, unit => unit.IsDead);
        Assert.Empty(fight.Errors);
    }

    /// <summary>Whoever strikes or reels from a blow does not glide on, and no two stop in the same place.</summary>
    [Fact]
    public void In_a_crowd_all_keep_apart_and_run_on_their_feet()
    {
        using var fight = new PlayedFight();
        fight.Face(5, 20, life: 1_000_000, strength: 20);
        fight.Begin();
        var all = fight.Disciples.Concat(fight.Monsters).ToArray();
        var stopped = all.ToDictionary(unit => unit, unit => (At: Clock.Now, Place: unit.cacheTranform.Position));
        for (int frame = 0; frame < 30 * 30; frame++)
        {
            App.RunFrames(1);
            foreach (var unit in all)
            {
                var place = unit.cacheTranform.Position;
                if (Vector3.Distance(place, stopped[unit].Place) < 0.03f)
                    continue;
                stopped[unit] = (Clock.Now, place);
                Assert.False(unit.animator!.HasTag("Busy") && !unit.animator.IsChanging(), $"{unit.uuid} glides in frame {frame}");
            }
            var standing = all.Where(unit => Clock.Now - stopped[unit].At > 0.5f).ToArray();
            foreach (var unit in standing)
                Assert.DoesNotContain(standing, other => other != unit && Vector3.Distance(stopped[unit].Place, stopped[other].Place) < 0.5f);
        }
    }

    [Fact]
    public void Between_blows_a_fight_makes_no_garbage()
    {
        using var fight = new PlayedFight();
        fight.Face(2, 2, life: 1_000_000, strength: 10);
        fight.Begin();
        // code that has run a few times only makes some until it is compiled well
        Assert.Contains(Enumerable.Range(0, 60), _ => fight.CountBetweenBlows(200) is { Quiet: > 50, Wasteful: 0 });
    }

    [Fact]
    public void Buffs_hold_a_unit_run_out_and_end_with_it()
    {
        using var fight = new PlayedFight();
        var disciple = fight.AddDisciple(20, 14, life: 1000, strength: 60);
        var monster = fight.AddMonster(20, 18, life: 300);
        fight.Begin();
        Assert.True(App.RunUntil(() => monster.fsmState == E_AIFSMState.Chasing, 60));
        var stone = new SkillBuffData { buffType = E_BuffType.Landification, durationTime = 1 };
        monster.AddBuffDamage(stone);
        disciple.AddBuffDamage(new SkillBuffData { buffType = E_BuffType.Landification, durationTime = 1000 });
        App.RunFrames(25);
        Assert.Equal((true, 0f, 1f), (monster.IsLandification, monster.animator!.Speed, stone.durationTime));
        App.RunFrames(10);
        Assert.Equal((false, 1f), (monster.IsLandification, monster.animator.Speed));
        Assert.True(App.RunUntil(() => PlayedFight.LifeOf(disciple) < 1000, 300));

        disciple.Object.Get<CombatUnitCtrl>()!.DoDeadThing();
        Assert.Equal((false, 1f), (disciple.IsLandification, disciple.animator!.Speed));
        Assert.True(App.RunUntil(() => disciple.animator.IsInState("Base Layer.dead"), 60));
        disciple.Init("d1", 1, E_UnitType.None);
        Assert.False(disciple.IsDead);
    }

    [Fact]
    public void Whoever_is_frozen_when_his_enemy_falls_goes_for_the_next()
    {
        using var fight = new PlayedFight();
        var disciple = fight.AddDisciple(20, 14, life: 1_000_000, strength: 60);
        fight.AddMonster(20, 20, life: 300);
        fight.AddMonster(21, 20, life: 300);
        fight.Begin();
        Assert.True(App.RunUntil(() => disciple.fsmState == E_AIFSMState.Attacking, 120));
        disciple.AddBuffDamage(new SkillBuffData { buffType = E_BuffType.Freeze, durationTime = 1 });
        disciple.SharingBlackboard.trackGO!.Get<CombatUnitCtrl>()!.DoDeadThing();
        Assert.True(App.RunUntil(() => fight.Monsters.Exists(monster => !monster.IsDead && PlayedFight.LifeOf(monster) < 300), 300));
    }

    /// <summary>Scripts may end a fight and have somebody strike all the same.</summary>
    [Fact]
    public void After_the_end_of_a_fight_only_a_blow_that_is_asked_for_lands()
    {
        using var fight = new PlayedFight();
        var disciple = fight.AddDisciple(20, 14, life: 1000, strength: 60);
        var monster = fight.AddMonster(20, 20, life: 300);
        App.RunFrames(1);
        monster.StopAttackAction();
        ((QVPlayerAIController)disciple).ManualNofityEnterCombat();
        Assert.True(App.RunUntil(() => disciple.animator!.HasTag(Motion.BusyTag), 200));
        disciple.StopAttackAction();
        App.RunFrames(60);
        Assert.Equal(300, PlayedFight.LifeOf(monster));

        disciple.ChangeState(E_AIFSMState.Chasing, null);
        Assert.True(App.RunUntil(() => PlayedFight.LifeOf(monster) < 300, 150));
        disciple.StopAttackAction();
        App.RunFrames(60);
        disciple.ChangeState(E_AIFSMState.InvinSeckillingState, null);
        Assert.True(App.RunUntil(() => monster.IsDead, 90));
    }

    [Fact]
    public void Every_walk_to_a_place_ends_once()
    {
        using var fight = new PlayedFight();
        var walker = fight.AddDisciple(20, 14, life: 1000, strength: 60);
        int ends = 0;
        MsgEvent.AddListener(Event_Name.OnMovePlayersCombatUnitEnd, () => ends++);
        App.RunFrames(1);

        void Walk(Vector3 goal, Action? onTheWay = null)
        {
            ends = 0;
            QVCombatMgr.Instance.SetMoveingPlayerCombatUnit(1);
            walker.ChangeMoveToTargetState(goal);
            App.RunFrames(10);
            onTheWay?.Invoke();
            Assert.True(App.RunUntil(() => ends > 0, 300), $"{goal}");
            App.RunFrames(30);
            Assert.Equal((1, false), (ends, walker.fsmState == E_AIFSMState.MoveTarget));
        }

        var place = QVCombatGridMgr.Instance.GetWorldCenterPos(20, 20, ModelPointAnchor.Center);
        Walk(place);
        Assert.InRange(Vector3.Distance(place, walker.cacheTranform.Position), 0, 0.3f);

        // where no way leads he is set down
        var island = new Vector3(500, 0, 500);
        Walk(island);
        Assert.Equal(island, walker.cacheTranform.Position);
        walker.cacheTranform.Position = place;

        // sent elsewhere on the way, and stopped on the way
        var other = QVCombatGridMgr.Instance.GetWorldCenterPos(20, 12, ModelPointAnchor.Center);
        Walk(other, () => walker.ChangeMoveToTargetState(place));
        Assert.InRange(Vector3.Distance(place, walker.cacheTranform.Position), 0, 0.3f);
        Walk(other, () => MsgEvent.Broadcast(Event_Name.OnPauseCombat, true));
    }
}
