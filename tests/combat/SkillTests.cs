namespace Tests.Combat;

/// <summary>Four disciples against four monsters, who stand in line-ups of three and one and never move.</summary>
public class SkillTests : EngineTest
{
    const int Skill = 21, Quick = 22, Slow = 23;

    readonly QVPlayerAIController disciple;
    readonly QVMonsterAIController monster;

    public SkillTests()
    {
        GridManager.Instance.InitGridInfo(new GridDataAgent { renderTo = new Vector3(20, 0, 20), spacing = Vector3.One });
        for (int i = 4; i >= 1; i--)
        {
            var friend = new PlayerData { uid = "d" + i, fightValue = 1000 };
            friend.attribute.coatardFinalLingguconsume = i * 10;
            PlayerDataMgr.Instance.AddData(friend.uid, friend);
            MonsterDataMgr.Instance.AddData("m" + i, new MonsterData { uid = "m" + i });
        }
        var disciples = Enumerable.Range(1, 4).Select(i => Add<QVPlayerAIController>("d" + i, E_TeamUnitType.Player)).ToArray();
        var monsters = Enumerable.Range(1, 4).Select(i => Add<QVMonsterAIController>("m" + i, E_TeamUnitType.Monster)).ToArray();
        (disciple, monster) = (disciples[1], monsters[1]);
    }

    static T Add<T>(string uid, E_TeamUnitType side) where T : QVAIController, new()
    {
        var thing = new SceneObject(uid);
        var unit = thing.Add<T>();
        unit.Init(uid, QVCombatMgr.Instance.GetOrCreateSetUpData(side).AddSetUp(uid, thing), E_UnitType.None);
        unit.EnsureStarted();
        return unit;
    }

    static void Learn(QVAIController unit, params UnitSkillData[] skills)
    {
        foreach (var skill in skills)
        {
            QVConfigMgr.Instance.RemoveSkillData(skill.skillId);
            QVConfigMgr.Instance.AddSkillData(skill.skillId, skill);
        }
        unit.SetActionList(new UnitActionAgent
        {
            unitActionDataList = [.. skills.Select(skill => new UnitActionData { animName = "attack_01", skillId = skill.skillId })],
        }, new UnitData());
    }

    static string Strike(QVAIController unit, E_SkillTargetType target, E_SkillHurtType hurt)
    {
        var coefficients = new SkillHurtData { targetType = target, hurtType = hurt, skillHurtCoe1 = 3.4f, skillHurtCoe2 = 4.5f };
        Learn(unit, new UnitSkillData { skillId = Skill, hurtData = coefficients });
        var hits = unit.GetSkillDamages(Skill, out _)!;
        Assert.All(hits, hit => Assert.Equal((unit.uuid, unit.Object, hit.beUuid, Skill), (hit.anUuid, hit.anAttackGo, hit.beAttackGo!.Name, hit.skillId)));
        return string.Join(' ', hits.Select(hit => $"{hit.beUuid}{(hit.damageType == E_DamageType.Auxiliary ? '+' : '-')}{hit.value}"));
    }

    /// <summary>The second of each side strikes. A disciple strikes as hard as he is worth, a monster as hard as whom it hits.</summary>
    [Theory]
    [InlineData(E_SkillTargetType.Enemy, E_SkillHurtType.Physical, "m2-20", "d2-20")]
    [InlineData(E_SkillTargetType.EnemySameRowAll, E_SkillHurtType.Physical, "m2-20", "d2-20")]
    [InlineData(E_SkillTargetType.EnemySameColumnAll, E_SkillHurtType.Magic, "m1-20 m2-20 m3-20", "d1-10 d2-20 d3-30")]
    [InlineData(E_SkillTargetType.AllEnemy, E_SkillHurtType.Magic, "m1-20 m2-20 m3-20 m4-20", "d1-10 d2-20 d3-30 d4-40")]
    [InlineData(E_SkillTargetType.EnemyLowHP, E_SkillHurtType.Physical, "", "")]
    [InlineData(E_SkillTargetType.Self, E_SkillHurtType.Auxiliary, "d2+7", "m2+7")]
    [InlineData(E_SkillTargetType.FriendlySameColumnAll, E_SkillHurtType.Auxiliary, "d1+7 d2+7 d3+7", "m1+7 m2+7 m3+7")]
    public void Skills_hit_whom_they_are_meant_for(E_SkillTargetType target, E_SkillHurtType hurt, string ofDisciple, string ofMonster)
    {
        Assert.Equal(ofDisciple, Strike(disciple, target, hurt));
        Assert.Equal(ofMonster, Strike(monster, target, hurt));
    }

    [Fact]
    public void The_fallen_are_passed_over_and_the_boss_of_all_schools_hits_hard()
    {
        QVCombatMgr.Instance.UpdateSetUpUnitDead(E_TeamUnitType.Monster, 2);
        Assert.Equal("m3-20", Strike(disciple, E_SkillTargetType.Enemy, E_SkillHurtType.Physical));
        var boss = Add<QVWorldBossAIController>("m5", E_TeamUnitType.Monster);
        for (int i = 0; i < 50; i++)
            Assert.InRange(int.Parse(Strike(boss, E_SkillTargetType.Enemy, E_SkillHurtType.Physical).Split('-')[1]), 750, 899);
    }

    [Fact]
    public void Each_unit_counts_the_times_of_its_own_skills()
    {
        UnitSkillData quick = new() { skillId = Quick }, slow = new() { skillId = Slow, startTime = 1000, cooldownTime = 2000 };
        Learn(disciple, quick, slow);
        Learn(monster, quick, slow);
        var skills = disciple.SkillMgr;

        void Wait(float seconds)
        {
            for (float passed = 0; passed < seconds - 0.001f; passed += Clock.Delta)
            {
                App.RunFrames(1);
                skills.UpdateCD();
            }
        }

        // nothing gets ready before the fight
        Wait(2);
        Assert.Equal(Quick, skills.GetFirstFireSkillId());
        skills.SetSkillCDTime(Quick);
        Assert.Equal(Quick, skills.GetFirstFireSkillId());

        skills.IsCanUpdateDC = true;
        Wait(1.1f);
        skills.SetSkillCDTime(Quick); // goes behind the one that has waited
        Assert.Equal(Slow, skills.GetFirstFireSkillId());
        skills.SetSkillCDTime(Slow);
        Wait(1.8f);
        skills.SetSkillCDTime(Slow); // still resting: nothing changes
        Assert.Equal(Quick, skills.GetFirstFireSkillId());
        Wait(0.4f);
        skills.SetSkillCDTime(Quick);
        Assert.Equal(Slow, skills.GetFirstFireSkillId());
        Assert.Equal((0f, 0f, Quick), (slow.cdTime, slow.initStartTime, monster.SkillMgr.GetFirstFireSkillId()));

        // what it has forgotten is not ready any more
        Learn(disciple, slow);
        Assert.Equal(Slow, skills.GetFirstFireSkillId());
    }
}
