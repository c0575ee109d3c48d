namespace Tests.Units;

public class TeamTests : EngineTest
{
    static PlayerDataMgr Store => PlayerDataMgr.Instance;

    static PlayerTeamInfo TeamOf(int id, params string[] members)
    {
        var team = PlayerTeamInfo.CreateObject();
        team.teamId = id;
        for (int pos = 0; pos < members.Length; pos++)
            team.AddTeamMember(pos, members[pos], E_RaceType.None);
        Store.AddTeamData(id, team);
        return team;
    }

    [Fact]
    public void New_ids_begin_at_111_and_pass_over_those_in_use()
    {
        Assert.Equal(111, Store.NewTeamId());
        Store.CreateInnerTeamByPrev(12);
        Assert.Equal([112, 114], [Store.NewTeamId(), Store.NewTeamId()]);
        TeamOf(150);
        Assert.Equal(151, Store.CreateTeam(E_TeamBattleType.Out, false).teamId);
        TeamOf(100);
        Assert.True(Store.TryGetPreviewTeam(100, out _) && !Store.HasTeam(100));
        Assert.Equal(101, Store.NewPreviewTeamId());
    }

    [Fact]
    public void Members_come_go_and_lead()
    {
        var team = TeamOf(120, "a", "", "b");
        Assert.Equal(("a", 3, 2, 2), (team.GetLeadUuid(), team.GetPos("b"), team.GetRealityPos("b"), team.GetRealityPos("nobody")));
        team.RemoveTeamMember("a");
        Assert.True(team.IsLeadTeam("b"));
        team.ReplaceTeamMember(2, "c", E_RaceType.None);
        Assert.Equal(("c", 1, true), (team.leadUuid, team.memberCount, team.isDataChanged));
        team.ReplaceTeamMember(2, "", E_RaceType.None);
        Assert.Equal(("", 0), (team.GetLeadUuid(), team.memberCount));

        foreach (string uid in (string[])["1", "2", "3", "4", "5", "6", "7"])
            team.AddTeamMember(uid, E_RaceType.GF);
        Assert.Equal((6, false), (team.memberCount, team.IsExistInTeam("7")));
    }

    [Fact]
    public void Fighters_stand_in_front_and_free_places_stay()
    {
        var team = PlayerTeamInfo.CreateObject();
        E_RaceType[] races = [E_RaceType.GF, E_RaceType.Unknown, E_RaceType.MoonRanger, E_RaceType.SwordGod, E_RaceType.SunFighter, E_RaceType.MoonRanger];
        for (int pos = 0; pos < races.Length; pos++)
            team.AddTeamMember(pos, races[pos] == E_RaceType.Unknown ? "" : $"{pos}", races[pos]);
        team.SortRacePos();
        Assert.Equal(["4", "", "3", "2", "5", "0"], team.GetMemberList());
        Assert.Equal([E_RaceType.SunFighter, E_RaceType.Unknown, E_RaceType.SwordGod], team.m_racePosList[..3]);
    }

    [Fact]
    public void A_team_leaves_when_its_time_is_over_or_five_have_come()
    {
        List<int> left = [];
        MsgEvent.AddListener<int, Vector3>(Event_Name.OnCheckCanTeamStartOff, (id, _) => left.Add(id));
        int slow = Store.CreateTeam("a", E_RaceType.None, 8, E_TeamBattleType.Out, -1);
        Store.CheckTeamComplete(slow, 5);
        Assert.Empty(left);
        Store.CheckTeamComplete(slow, 5);
        Store.CheckTeamComplete(slow, 5);
        Assert.Equal([slow], left);

        int full = Store.CreateTeam("b", E_RaceType.None, 120, E_TeamBattleType.Out, -1);
        Assert.Equal(Store.GetTeam(full), Assert.Single(Store.GetAllFreeTeam(true)));
        Assert.Equal([false, false, false, true], "cdef".Select(uid => Store.JoinTeam(full, $"{uid}", E_RaceType.None)));
        Assert.True(Store.IsStartOffTeam(full) && Store.IsTeamMemberFull(full));
        Assert.Empty(Store.GetAllFreeTeam(true));
    }

    [Fact]
    public void A_squad_on_its_way_follows_the_players_plan()
    {
        var plan = TeamOf(3, "a", "b", "c");
        var inner = Store.CreateInnerTeamByPrev(3)!;
        Assert.Equal((104, true), (inner.teamId, Store.CheckPrevTeamMap(inner, out var gone)));
        Assert.Equal(["a", "b", "c"], inner.GetMemberList()[..3]);
        Assert.False(Store.CheckPrevTeamMap(inner, out _));

        plan.ReplaceTeamMember(0, "d", E_RaceType.None);
        Assert.True(Store.CheckPrevTeamMap(inner, out gone));
        Assert.Equal(["a"], gone);
        Assert.Equal(("d", 3), (inner.GetLeadUuid(), inner.memberCount));

        plan.InitMemberPosLength(5);
        Assert.False(Store.CheckPrevTeamMap(inner, out _));
        Assert.Equal("d", inner.GetMemberList()[0]);
    }

    [Fact]
    public void A_team_given_back_is_as_new()
    {
        var team = TeamOf(130, "a");
        (team.isSettlement, team.durationTime, team.battleType) = (true, 9, E_TeamBattleType.Inner);
        Store.RemoveTeamData(130);
        team.Destroy();
        var next = PlayerTeamInfo.CreateObject();
        Assert.Same(team, next);
        Assert.NotSame(team, PlayerTeamInfo.CreateObject());
        Assert.Equal((-1, 0, false, 0f, E_TeamBattleType.None), (next.teamId, next.memberCount, next.isSettlement, next.durationTime, next.battleType));
    }
}
