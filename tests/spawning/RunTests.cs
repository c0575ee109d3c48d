using Tests.School;

namespace Tests.Spawning;

/// <summary>Disciples go from wave to wave, whatever fails on the way, and nothing of a fight outlives it.</summary>
public sealed class RunTests : IDisposable
{
    const int Dungeon = 401;

    readonly PlayedSchool school = new();

    public RunTests() => Begin();

    static string Told => (string)Run("return told")![0]!;

    static SceneManager Scenes => LuaHelper.GetSceneManager()!;

    static IEnumerable<CombatUnitCtrl> Fighters => World.All<CombatUnitCtrl>().Where(unit => unit.aiController != null);

    public void Dispose() => school.Dispose();

    [Fact]
    public void Three_waves_and_home_again()
    {
        Enter();
        Assert.Equal((1, 2, 5), (TranscriptMgr.Instance.curSpawnID, TranscriptMgr.Instance.monsterCount, TranscriptMgr.Instance.GetPlayerLiveCount()));
        Assert.All(Fighters.Where(unit => unit.UnitType == E_UnitType.Monster), monster => Assert.Equal(GameConst.preSpawnPos, monster.Transform.Find("Model")!.LocalPosition));
        Assert.Equal("next next won ", Fight());
        GoHome();
        AssertNothingIsLeft();
        Assert.Empty(school.Game.Errors);
    }

    [Fact]
    public void A_fight_ends_whatever_does_not_load()
    {
        // models and actions by the ids of their rows: 2001 and 2002 are disciples, 3001 the monsters of two waves, 3002 the boss
        foreach (var (spoilt, field, end) in new[]
        {
            ("2001", "szModelName", "next next won "), ("2001 2002", "szModelName", "lost "), ("3001", "szModelName", "next next won "),
            ("3002", "szModelName", "next next won "), ("3001 3002", "szActionAsset", "next next won "), ("2001 2002", "szActionAsset", "lost "),
            ("", "", "next next won "),
        })
        {
            Run($"mends = {{}} for id in ('{spoilt}'):gmatch '%d+' do mends[#mends + 1] = Spoil(tonumber(id), '{field}') end");
            Enter();
            Run("for _, mend in ipairs(mends) do mend() end");
            Assert.Equal((spoilt, end), (spoilt, Fight()));
        }
        GoHome();
        AssertNothingIsLeft();
    }

    /// <summary>Two of five have no mount in the tables, and go on foot.</summary>
    [Fact]
    public void Riders_appear_on_their_mounts_and_fight()
    {
        Enter(change: disciple => (disciple.isRideCombat, disciple.mountModelId) = (true, disciple.tempId % 2 == 0 ? 1 : 5001));
        App.RunFrames(60);
        var riders = Fighters.Where(unit => unit.UnitType == E_UnitType.Player).ToArray();
        Assert.Equal(3, riders.Count(rider => rider.aiController!.rideAnimator.IsAlive()));
        Assert.All(riders, rider => Assert.InRange(rider.Transform.Position.X, -40, -20));
        Assert.Equal("next next won ", Fight());
        GoHome();
        AssertNothingIsLeft();
    }

    [Fact]
    public void The_boss_of_all_schools_is_seen_at_once_and_outlives_what_is_done_here()
    {
        AddDisciples();
        ActivityMgr.Instance.ActivityStart(ACTIVITY_TYPE.AT_WORLDBOSS, 7, 400.0, 900.0);
        ActivityMgr.Instance.JoinInActivity(ACTIVITY_TYPE.AT_WORLDBOSS);
        school.Game.RunUntil(() => !Scenes.isCutScene && ActivityMgr.Instance.GetTargetGo(ACTIVITY_TYPE.AT_WORLDBOSS) != null, 900);
        var boss = ActivityMgr.Instance.GetTargetGo(ACTIVITY_TYPE.AT_WORLDBOSS)!.Get<CombatUnitCtrl>()!;
        Assert.Equal((400, 900, "WorldBoss_3003_20"), (boss.hp, boss.maxHp, boss.uuid));
        Run("Util.NotifyStartEnterCombat(3, true)");
        App.RunFrames(30 * 30);
        Assert.InRange(boss.hp, 1, 399);
        GoHome();
        AssertNothingIsLeft();
    }

    [Fact]
    public void Without_ways_a_fight_ends_too()
    {
        Enter();
        AStarPathManager.Instance.InitPath([]);
        Assert.Equal("next next won ", Fight());
    }

    /// <summary>While the fighters load, while they fight, and on the way to the next wave.</summary>
    [Theory, InlineData(0), InlineData(4), InlineData(9)]
    public void Whoever_logs_out_in_a_fight_can_begin_the_next(int seconds)
    {
        Enter(stands: seconds > 0);
        if (seconds > 0)
            Run("Fight()");
        App.RunFrames(seconds * 30);
        Run("School.Leave('')");
        school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        App.RunFrames(60);
        AssertNothingIsLeft();
        Begin();
        Enter();
        Assert.Equal("next next won ", Fight());
    }

    static object?[]? Run(string code) => LuaHelper.GetLuaManager()!.Lua!.Run(code);

    void Begin()
    {
        school.Enter();
        LuaHelper.GetLuaManager()!.Lua!.Run(File.ReadAllText(Path.Combine(Repository.Root, "tests/spawning/run.lua")), "=run.lua");
    }

    static List<PlayerData> AddDisciples()
    {
        var disciples = new List<PlayerData>();
        for (uint i = 1; i <= 5; i++)
        {
            var disciple = new PlayerData { uid = "fighter" + i, tempId = 1000 + i, name = "Fighter " + i, level = 20, fightValue = 900 };
            disciple.attribute.coatardFinalLingguconsume = 60;
            PlayerDataMgr.Instance.AddData(disciple.uid, disciple);
            disciples.Add(disciple);
        }
        return disciples;
    }

    void Enter(bool stands = true, Action<PlayerData>? change = null)
    {
        Run("told = ''");
        var team = PlayerDataMgr.Instance.CreateTeam(E_TeamBattleType.Inner, true);
        foreach (var disciple in AddDisciples())
        {
            change?.Invoke(disciple);
            team.AddTeamMember(disciple.uid, (E_RaceType)(disciple.tempId - 1000));
        }
        (team.isFirstTran, QVGlobalData.Instance.TrackTeamId) = (true, team.teamId);
        Scenes.LoadScene(Dungeon);
        App.RunFrames(1);
        if (stands)
            school.Game.RunUntil(() => !Scenes.isCutScene, 900);
    }

    /// <summary>What the scripts have heard when it ended.</summary>
    string Fight()
    {
        Run("Fight()");
        school.Game.RunUntil(() => Told.Contains("won") || Told.Contains("lost"), 30 * 300);
        return Told;
    }

    void GoHome()
    {
        Scenes.LoadScene(GameConst.MainSceneID);
        school.Game.RunUntil(() => !Scenes.isCutScene, 900);
    }

    static void AssertNothingIsLeft()
    {
        var run = TranscriptMgr.Instance;
        var spawner = LuaHelper.GetSpawnerManager()!;
        Assert.Empty(Fighters);
        Assert.Equal(0, new[] { spawner.spawnGroup, spawner.monsterGroup, spawner.playersGroup, spawner.robotsGroup }.Sum(group => group!.Transform.ChildCount));
        Assert.Equal((0, 0, 0, 0), (run.monsterCount, run.GetPlayerLiveCount(), run.GetRobotLiveCount(), run.GetPlayerDataCount()));
        Assert.Empty(PreSpawnData.spawnDataList);
        Assert.Equal((0, 0), (MonsterDataMgr.Instance.QueDataCount, MonsterDataMgr.Instance.GetMonsterDataList().Count));
        Assert.True(QVCombatMgr.IsNull);
        Assert.False(HeadUnitInfoMgr.Instance.ContainsKey("fighter1"));
    }
}
