namespace Tests.Spawning;

/// <summary>Disciples go from wave to wave, whatever fails on the way, and nothing of a fight outlives it.</summary>
public sealed class RunTests : IDisposable
{
    const ACTIVITY_TYPE Boss = ACTIVITY_TYPE.AT_WORLDBOSS;

    readonly PlayedRun game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Three_waves_and_home_again_then_a_defeat()
    {
        game.Enter();
        Assert.Equal((1, 2, 5), (TranscriptMgr.Instance.curSpawnID, TranscriptMgr.Instance.monsterCount, TranscriptMgr.Instance.GetPlayerLiveCount()));
        Assert.All(PlayedRun.Fighters.Where(unit => unit.UnitType == E_UnitType.Monster),
            monster => Assert.Equal(GameConst.preSpawnPos, monster.Transform.Find("Model")!.LocalPosition));
        Assert.Equal(PlayedRun.Won, game.Fight());
        game.GoHome();
        Assert.Equal("", PlayedRun.LeftOver());
        game.Enter(PlayedRun.HopelessDungeon);
        PlayedRun.Run("life = 100000");
        Assert.Equal(PlayedRun.Lost, game.Fight());
        game.GoHome();
        Assert.Equal("", PlayedRun.LeftOver());
        Assert.Empty(game.Errors);
    }

    /// <summary>Two of five have no mount in the tables, and go on foot.</summary>
    [Fact]
    public void Riders_appear_on_their_mounts_and_fight()
    {
        game.Enter(change: disciple => (disciple.isRideCombat, disciple.mountModelId) = (true, disciple.tempId % 2 == 0 ? 1 : 5001));
        App.RunFrames(60);
        var riders = PlayedRun.Fighters.Where(unit => unit.UnitType == E_UnitType.Player).ToArray();
        Assert.Equal(3, riders.Count(rider => rider.aiController!.rideAnimator.IsAlive()));
        Assert.All(riders, rider => Assert.InRange(rider.Transform.Position.X, -40, -20));
        Assert.Equal(PlayedRun.Won, game.Fight());
        game.GoHome();
        Assert.Equal("", PlayedRun.LeftOver());
    }

    [Fact]
    public void The_boss_of_all_schools_is_seen_at_once_and_outlives_what_is_done_here()
    {
        JoinBoss(5);
        game.WaitForScene();
        var boss = ActivityMgr.Instance.GetTargetGo(Boss)!.Get<CombatUnitCtrl>()!;
        Assert.Equal((400, 900, "WorldBoss_3003_20"), (boss.hp, boss.maxHp, boss.uuid));
        PlayedRun.Run("Util.NotifyStartEnterCombat(3, true)");
        App.RunFrames(30 * 30);
        Assert.InRange(boss.hp, 1, 399);
        // what others have done to it fells it only when the last blow is the player's
        ActivityMgr.Instance.UpdateCombatUnitHP(Boss, 400);
        Assert.Equal((1, false), (boss.hp, boss.aiController!.IsDead));
        ActivityMgr.Instance.isKillByMe = true;
        ActivityMgr.Instance.UpdateCombatUnitHP(Boss, 400);
        Assert.Equal((0, true), (boss.hp, boss.aiController!.IsDead));
        game.GoHome();
        Assert.Equal("", PlayedRun.LeftOver());
    }

    [Fact]
    public void A_boss_who_goes_stops_no_other_fight()
    {
        ActivityMgr.Instance.ActivityStart(Boss, 7, 400.0, 900.0);
        game.Enter();
        PlayedRun.Run("Fight()");
        App.RunFrames(90);
        LuaHelper.GetObjectManager()!.ActivityEnd((int)Boss);
        Assert.True(App.RunUntil(() => PlayedRun.Run("return told")![0] is PlayedRun.Won, 300 * 30));
    }

    [Fact]
    public void What_was_laid_ready_for_a_fight_that_never_began_decides_no_other_one_and_sends_nobody_away()
    {
        var people = LuaHelper.GetSpawnerManager()!.npcGroup!.Transform;
        int before = people.ChildCount;
        PlayedRun.Run("""
            local one = { m_my_coatard_info = { { m_sb_coatard_id = 1001, m_sh_coatard_start_hp = 900, m_sh_coatard_end_hp = 0 } }, m_enemy_coatard_info = {} }
            Util.OnNotifyTranscirptBattleConfirmenemyResult({ m_roundReport = { one } }, 1)
            Util.ClearSchoolBattleData()
            """);
        App.RunFrames(2);
        Assert.Equal(before, people.ChildCount);
        Assert.NotEqual(0, before);
        game.Enter();
        Assert.Equal(PlayedRun.Won, game.Fight());
    }

    [Fact]
    public void Disciples_line_up_round_a_boss_who_is_not_there_yet()
    {
        PlayedRun.Run("Spoil(3003, 'szModelName')");
        JoinBoss(5);
        game.WaitForScene();
        var place = GridManager.Instance.GetWorldCenterPosByIndex(1540);
        Assert.NotEmpty(PlayedRun.Fighters);
        Assert.All(PlayedRun.Fighters, unit => Assert.InRange(Vector3.Distance(unit.Transform.Position, place), 0, 12));
    }

    [Fact]
    public void Whoever_comes_late_to_a_boss_and_is_to_fall_falls()
    {
        JoinBoss(4);
        game.WaitForScene();
        var fight = new OtherSchoolDatas { charOid = 7, myCoatardBattles = [] };
        for (int round = 0; round < 9; round++)
            fight.myCoatardBattles.Add([new(E_UnitType.Player, 1001, 60 - round, 59 - round)]);
        fight.myCoatardBattles.Add([new(E_UnitType.Player, 1005, 60, 0)]);
        RobotDataMgr.Instance.AddSchoolData(7, fight);
        (QVGlobalData.Instance.ChallengeEnemyCharOid, TranscriptMgr.Instance.IsSimulRoundCombat) = (7, true);
        PlayedRun.Run("Util.NotifyStartEnterCombat(0, true)");
        TranscriptMgr.Instance.EnqueuePlayerData(PlayedRun.AddDisciples()[4]);
        var fallen = new List<string>();
        MsgEvent.AddListener<SceneObject>(Event_Name.OnTranscriptPlayerDead, unit => fallen.Add(unit.Get<CombatUnitCtrl>()!.uuid));
        App.RunFrames(5 * 30);
        Assert.Contains("fighter5", fallen);
    }

    [Fact]
    public void A_fight_ends_whatever_does_not_load()
    {
        // models and actions by the ids of their rows: 2001 and 2002 are disciples, 3001 the monsters of two waves, 3002 the boss
        foreach (var (spoilt, field, end) in new[]
        {
            ("2001", "szModelName", PlayedRun.Won), ("2001 2002", "szModelName", PlayedRun.Lost), ("3001", "szModelName", PlayedRun.Won),
            ("3002", "szModelName", PlayedRun.Won), ("3001 3002", "szActionAsset", PlayedRun.Won), ("2001 2002", "szActionAsset", PlayedRun.Lost),
            ("", "", PlayedRun.Won),
        })
        {
            PlayedRun.Run($"mends = {{}} for id in ('{spoilt}'):gmatch '%d+' do mends[#mends + 1] = Spoil(tonumber(id), '{field}') end");
            game.Enter();
            PlayedRun.Run("for _, mend in ipairs(mends) do mend() end");
            Assert.Equal((spoilt, end), (spoilt, game.Fight(mostIdle: field == "szActionAsset" ? 1000 : 10)));
        }
        game.GoHome();
        Assert.Equal("", PlayedRun.LeftOver());
    }

    /// <summary>The effects of all fights, those of the skills, which skill shows which, and the ways.</summary>
    [Fact]
    public void Without_its_lists_a_fight_shows_less_but_ends()
    {
        var bundles = LuaHelper.GetResManager()!.ABDepReader!.headNameToFullName;
        foreach (string name in (string[])["effect.ecommoncombat", "effect.ecommonskill", "action.askilleffectmap", "astarpath.ap401"])
        {
            Assert.True(bundles.Remove("buildabs.config." + name, out string? file));
            game.Enter();
            bundles.Add("buildabs.config." + name, file!);
            Assert.Equal((name, PlayedRun.Won), (name, game.Fight()));
            game.GoHome();
            Assert.Equal("", PlayedRun.LeftOver());
        }
    }

    [Fact]
    public void Without_ways_a_fight_ends_too()
    {
        game.Enter();
        AStarPathManager.Instance.InitPath([]);
        Assert.Equal(PlayedRun.Won, game.Fight());
    }

    [Fact]
    public void Whoever_comes_late_appears_and_fights()
    {
        game.Enter(count: 4);
        PlayedRun.Run("Fight()");
        App.RunFrames(30);
        var run = TranscriptMgr.Instance;
        var disciple = PlayedRun.AddDisciples()[4];
        PlayerDataMgr.Instance.GetTeam(QVGlobalData.Instance.TrackTeamId)!.AddTeamMember(disciple.uid, E_RaceType.Arcane);
        run.InitTranscriptPlayers(disciple, PlayedRun.Dungeon);
        PreSpawnData.InitSpawnDatas(PlayedRun.Dungeon, E_ObjectType.NormalMonster, run.curSpawnID);
        run.AddMonsterCount(1);
        MonsterDataMgr.Instance.EnqueueData(new MonsterData
        {
            uid = "late", tempId = 3001, modelID = 3001, objectType = E_ObjectType.NormalMonster, initGridIndex = run.GetCurWaveGridIndex(),
        });
        App.RunFrames(75);
        foreach (string uid in (string[])[disciple.uid!, "late"])
        {
            var late = PlayedRun.Fighters.Single(unit => unit.uuid == uid);
            Assert.Equal((uid, Vector3.Zero, true, true), (uid, late.Transform.Find("Model")!.LocalPosition, late.hp > 0, late.aiController!.SharingBlackboard.IsHasTrackGo()));
        }
        Assert.Equal(PlayedRun.Won, game.Fight());
    }

    [Fact]
    public void A_connection_that_is_lost_for_a_moment_ends_nothing()
    {
        game.Enter();
        PlayedRun.Run("Fight()");
        App.RunFrames(120);
        game.LoseConnection();
        Assert.Equal(PlayedRun.Won, game.WaitForEnd());
        game.GoHome();
        Assert.Equal("", PlayedRun.LeftOver());
    }

    /// <summary>While the fighters load, while they fight, and on the way to the next wave.</summary>
    [Theory, InlineData(0), InlineData(4), InlineData(9)]
    public void Whoever_logs_out_in_a_fight_can_begin_the_next(int seconds)
    {
        game.Enter(stands: seconds > 0);
        if (seconds > 0)
            PlayedRun.Run("Fight()");
        App.RunFrames(seconds * 30);
        game.LogOut();
        Assert.Equal("", PlayedRun.LeftOver());
        game.LogIn();
        game.Enter();
        Assert.Equal(PlayedRun.Won, game.Fight());
    }

    static void JoinBoss(int disciples)
    {
        PlayedRun.AddDisciples(disciples);
        ActivityMgr.Instance.ActivityStart(Boss, 7, 400.0, 900.0);
        ActivityMgr.Instance.JoinInActivity(Boss, false);
        App.RunFrames(1);
    }
}
