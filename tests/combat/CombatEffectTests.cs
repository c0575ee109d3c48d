namespace Tests.Combat;

public class CombatEffectTests : EngineTest
{
    readonly SceneObject attacker = new("attacker") { Tag = "Player" }, template = SceneObject.NewTemplate("light");
    readonly List<(string Who, float When)> hits = [];
    readonly QVCombatMgr fight = QVCombatMgr.Instance;

    public CombatEffectTests()
    {
        GridManager.Instance.InitGridInfo(new GridDataAgent { renderTo = new Vector3(10, 0, 10), spacing = new Vector3(2) });
        MsgEvent.AddListener<QVDamageData>(Event_Name.OnReceiveObjectDamage, hit => hits.Add((hit.beUuid, Clock.Now)));
        MsgEvent.AddListener<string, QVDamageBuffData>(Event_Name.OnReceiveBuffDamage, (uid, buff) => hits.Add(("buff " + uid, Clock.Now)));
    }

    void Use(E_EffectFireType kind, float speed = 0, float damageDelay = 0, float deadTime = 1) =>
        fight.SetSkillEffectAgent(new EffectAgent
        {
            effectDataList = [new EffectData
            {
                effectName = "light", effectPrefab = template, effectFireType = kind, speed = speed, damageDelay = damageDelay, deadTime = deadTime,
            }],
        });

    static List<QVDamageData> Blows(params string[] names) => [.. names.Select((name, i) =>
    {
        var target = new SceneObject(name) { Tag = "Enemy" };
        target.Transform.Position = new Vector3(10 * i, 0, 10);
        return new QVDamageData { beUuid = name, beAttackGo = target };
    })];

    static List<SceneObject> Shown() => Pools.Get("CombatSkillEffect")?.Spawned.ToList() ?? [];

    [Theory]
    [InlineData("light", 0.35f, 0.35f)]
    [InlineData("light", 0, 0.1f)]
    [InlineData("other", 0.35f, 0)]
    [InlineData("", 0.35f, 0)]
    public void A_blow_lands_when_its_effect_does_even_if_the_attacker_has_gone(string effect, float delay, float expected)
    {
        Use(E_EffectFireType.Point, damageDelay: delay);
        App.RunFrames(1);
        float start = Clock.Now;
        var buff = new QVDamageBuffData();
        buff.beTheActorList.Add("c");
        fight.SpawnSkillEffect(attacker.Transform, effect, Blows("a", "b"), buff, attacker.Add<QVAIController>());
        Assert.Equal(effect == "light" ? 2 : 0, Shown().Count);
        attacker.DestroyNow();
        App.RunFrames(20);
        Assert.Equal(["a", "b", "buff c"], hits.Select(hit => hit.Who));
        Assert.InRange(hits[0].When - start, expected, expected + 0.05f);
    }

    [Fact]
    public void What_appears_at_its_target_is_there_once_for_each_and_all_else_once()
    {
        Use(E_EffectFireType.Point);
        fight.SpawnSkillEffect(attacker.Transform, "light", Blows("a", "b", "c"), null, null);
        Assert.Equal([0, 10, 20], Shown().Select(copy => copy.Transform.Position.X));
        App.RunFrames(32);
        Assert.Empty(Shown());
        Use(E_EffectFireType.Line, speed: 10);
        fight.SpawnSkillEffect(attacker.Transform, "light", Blows("a", "b", "c"), null, null);
        App.RunFrames(15);
        Assert.Equal(5, Assert.Single(Shown()).Transform.Position.Z, 0.4);
    }

    [Fact]
    public void A_homing_effect_comes_near_and_never_goes_past()
    {
        Use(E_EffectFireType.Track, speed: 2);
        fight.SpawnSkillEffect(attacker.Transform, "light", Blows("a"), null, null);
        App.RunFrames(2);
        float before = Shown()[0].Transform.Position.Z;
        App.RunFrames(1);
        Assert.Equal((10 - before) / 15, Shown()[0].Transform.Position.Z - before, 0.001);
        Clock.Scale = 100;
        App.RunFrames(1);
        Assert.Equal(new Vector3(0, 0.5f, 10), Shown().FirstOrDefault()?.Transform.Position ?? new Vector3(0, 0.5f, 10));
    }

    [Theory]
    [InlineData("Player", false)]
    [InlineData("Enemy", true)]
    public void A_flight_ends_at_the_first_who_is_not_on_the_attackers_side(string tag, bool ends)
    {
        template.Add<SphereShape>().IsTrigger = true;
        Use(E_EffectFireType.Line, speed: 1, deadTime: 9);
        var met = new SceneObject("met") { Tag = tag };
        (attacker.Transform.Position, met.Transform.Position) = (new Vector3(0, 2, 0), new Vector3(0, 2, 1.5f));
        met.Add<SphereShape>();
        fight.SpawnSkillEffect(attacker.Transform, "light", Blows("a"), null, null);
        App.RunFrames(60);
        Assert.Equal(ends, Shown()[0].Transform.Position.Y < -1000);
    }

    [Fact]
    public void A_buffs_light_that_was_put_out_early_serves_the_next_unit_for_its_whole_time()
    {
        fight.SetBuffEffectAgent(new EffectAgent { effectDataList = [new EffectData { effectName = "stone", effectPrefab = template, deadTime = 1 }] });
        fight.SpawnBuffEffect(attacker.Transform, "stone");
        App.RunFrames(20);
        fight.DespawnBuff(attacker.Transform.Find("stone"));
        var next = new SceneObject("next").Transform;
        fight.SpawnBuffEffect(next, "stone");
        App.RunFrames(20);
        Assert.NotNull(next.Find("stone"));
        App.RunFrames(15);
        Assert.Null(next.Find("stone"));
    }

    [Fact]
    public void The_last_disciple_who_arrives_is_told_once()
    {
        int told = 0;
        MsgEvent.AddListener(Event_Name.OnMovePlayersCombatUnitEnd, () => told++);
        fight.SetMoveingPlayerCombatUnit(2);
        for (int i = 0; i < 3; i++)
            fight.EndMoveingPlayerCombatUnit();
        Assert.Equal(1, told);
    }

    [Fact]
    public void A_unit_with_effects_of_its_own_takes_them_along()
    {
        var effects = attacker.Add<QVEffectMgr>();
        effects.SetEffectAgent(new EffectAgent
        {
            effectDataList = [new EffectData { effectName = "light", effectPrefab = template, effectFireType = E_EffectFireType.Point, deadTime = 1 }],
        });
        effects.Spawn(E_AnimStateType.Attack_01, 0, 1, Blows("a", "b"));
        var pool = Pools.Get(effects.spawnPoolName)!;
        Assert.Equal(2, pool.Spawned.Count());
        App.RunFrames(5);
        Assert.Equal(["a", "b"], hits.Select(hit => hit.Who));
        App.RunFrames(30);
        Assert.Empty(pool.Spawned);
        attacker.DestroyNow();
        Assert.False(Pools.Has(effects.spawnPoolName));
        Assert.Empty(Errors);
    }
}
