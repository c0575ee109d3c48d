namespace Tests.Combat;

/// <summary>A fight that the server has decided, with units that show every hit 2 s after they hear of it.</summary>
public class ReplayTests : EngineTest
{
    readonly List<string> story = [];
    readonly OtherSchoolDatas fight = new() { charOid = 7, myCoatardBattles = [], enemyCoatardBattles = [] };
    int shown;

    /// <summary>Those who are in the scene.</summary>
    readonly HashSet<uint> present = [1, 2, 3, 101, 102];

    public ReplayTests()
    {
        new SceneObject("dispatcher").Add<QVBehaviourMgr>();
        GridManager.Instance.InitGridInfo(new GridDataAgent { renderTo = new Vector3(10, 0, 10), spacing = new Vector3(2) });
        RobotDataMgr.Instance.AddSchoolData(7, fight);
        MsgEvent.AddListener<CoatardBattleInfo, float>(Event_Name.OnNotifyDelayReduceHP, (info, delay) =>
        {
            Assert.InRange(delay, 1, 2);
            story.Add($"{info.tempId}:{info.endHp}");
            shown += present.Contains(info.tempId) ? 1 : 0;
        });
        MsgEvent.AddListener(Event_Name.OnTranscriptRobotAllDead, () => story.Add("won"));
        MsgEvent.AddListener(Event_Name.OnTranscriptPlayerAllDead, () => story.Add("lost"));
    }

    /// <summary>Hit points of disciples 1, 2, … and of robots 101, 102, … after each round, from 100.</summary>
    void Rounds(params (long[] Mine, long[] Theirs)[] rounds)
    {
        var last = new Dictionary<uint, long>();
        foreach (var (mine, theirs) in rounds)
        {
            fight.myCoatardBattles!.Add([.. mine.Select((hp, i) => Info(E_UnitType.Player, (uint)i + 1, hp))]);
            fight.enemyCoatardBattles!.Add([.. theirs.Select((hp, i) => Info(E_UnitType.Robot, (uint)i + 101, hp))]);
        }

        CoatardBattleInfo Info(E_UnitType kind, uint id, long hp)
        {
            var info = new CoatardBattleInfo(kind, id, last.GetValueOrDefault(id, 100), hp);
            last[id] = hp;
            return info;
        }
    }

    string Play(float seconds)
    {
        story.Clear();
        for (int i = 0; i < seconds * 30; i++)
        {
            App.RunFrames(1);
            if (i % 60 != 59)
                continue;
            for (int hits = shown; hits > 0; hits--)
            {
                shown--;
                MsgEvent.Broadcast(Event_Name.OnRoundReduceHPFinish);
            }
        }
        return string.Join(' ', story);
    }

    [Fact]
    public void Rounds_follow_when_all_hits_are_shown_until_nobody_is_hit()
    {
        fight.bWin = true;
        Rounds(([90, 100, 80], [50, 60]), ([90, 70, 80], [0, 0]), ([90, 70, 80], [0, 0]), ([1, 1, 1], []));
        fight.StartReduceHPRound();
        Assert.Equal(("1:90 3:80 101:50 102:60", 4), (string.Join(' ', story), fight.reduceHPCnt));
        shown = 3;
        Assert.Equal("", Play(3));
        Assert.Equal((70, 90), (fight.GetMyCoatardBattleByTempId(2), fight.GetStartHPRoundByTempId(1)));
        shown = 1;
        Assert.Equal("2:70 101:0 102:0 won", Play(7));
        Assert.Equal("", Play(10));
    }

    [Fact]
    public void Whoever_is_missing_holds_up_nobody()
    {
        present.Remove(2);
        Rounds(([90, 90, 90], []), ([80, 80, 80], []));
        fight.StartReduceHPRound();
        Assert.Equal("1:80 2:80 3:80", Play(5));
        Assert.Equal("lost", Play(7));
        Assert.Equal("", Play(5));
    }

    [Fact]
    public void A_disciple_who_still_waits_for_his_model_reports_no_hit_and_one_who_loads_reports_his()
    {
        present.ExceptWith([1u, 2]);
        TranscriptMgr.Instance.EnqueuePlayerData(new PlayerData { tempId = 1 });
        Rounds(([90, 90, 90], []), ([80, 80, 80], []));
        fight.StartReduceHPRound();
        Assert.Equal((false, true, 2), (fight.IsHitPending(1), fight.IsHitPending(2), fight.reduceHPCnt));
        shown++; // the second one has come
        Assert.Equal("1:80 2:80 3:80", Play(2.1f));
    }

    [Fact]
    public void A_skipped_fight_ends_at_once_and_only_once()
    {
        Rounds(([90], []), ([80], [90]), ([0], []));
        fight.StartReduceHPRound();
        story.Clear();
        Assert.True(fight.ForceEndRoundResult());
        Assert.Equal("1:80 101:90 1:0 lost", string.Join(' ', story));
        Assert.False(fight.ForceEndRoundResult());
        Assert.Equal("", Play(10));
    }

    [Fact]
    public void What_hears_of_the_end_may_clear_everything()
    {
        var robot = new RobotData { uid = "r", tempId = 101 };
        fight.robotDatas = [null, robot];
        fight.teamInfo = PlayerDataMgr.Instance.CreateTeam(E_TeamBattleType.Robot, true);
        int team = fight.teamInfo.teamId;
        Assert.Equal(1, RobotDataMgr.Instance.InitRobotData());
        MsgEvent.AddListener(Event_Name.OnTranscriptPlayerAllDead, RobotDataMgr.Instance.ClearAllData);
        Rounds(([90], []), ([90], []));
        fight.StartReduceHPRound();
        Assert.Equal("lost", Play(3));
        Assert.Null(RobotDataMgr.Instance.GetSchoolDatas(7));
        Assert.False(PlayerDataMgr.Instance.HasTeam(team) || RobotDataMgr.Instance.ContainsData("r"));
        Assert.Equal("", Play(10));
    }
}
