namespace Tests.Disciples;

public class TeamTests : DiscipleTest
{
    const int Team = 150;

    static PlayerAIManager Minds => LuaHelper.GetPlayerAIManager()!;

    static PlayerUnitCtrl[] Gather(E_TeamBattleType type, int id = Team, params string[] uids)
    {
        var units = uids.Select(uid => Arrive(uid, E_AIType.JoinTeam, record => record.strength = 11)).ToArray();
        var team = Store.CreateTeam(id, 120, type);
        foreach (var unit in units)
        {
            team.AddTeamMember(unit.PlayerUnitData!.uid!, E_RaceType.None);
            unit.teamId = id;
        }
        App.RunFrames(2);
        Told();
        return units;
    }

    [Theory]
    [InlineData(11, "return 301, 11", 301)]
    [InlineData(10, "return 301, 11", null)]
    [InlineData(11, "return 301", null)]
    public void A_team_leaves_when_each_of_it_is_strong_enough(int weakest, string answer, int? target)
    {
        var units = Gather(E_TeamBattleType.Out, Team, "a", "b", "c");
        units[2].PlayerUnitData!.strength = weakest;
        units[1].PlayerUnitData!.level = 21;
        Script($"asked = nil; PlayerAIManager.IsCanGoToRiskByUuid = function(uid) asked = uid; {answer} end");
        int? left = null;
        MsgEvent.AddListener<int, Vector3>(Event_Name.OnPlayerTeamStartOff, (id, _) => left = id);
        MsgEvent.Broadcast(Event_Name.OnCheckCanTeamStartOff, Team, Vector3.One);
        Assert.Equal("b", LuaHelper.GetLuaManager()!.Lua!.Run("return asked")![0]);
        if (target != null)
        {
            Assert.Equal((Team, target.Value, true), (left ?? 0, Store.GetTeam(Team)!.sceneId, Store.IsStartOffTeam(Team)));
            Assert.Contains(Told(), told => told.StartsWith("PlayerAIManager.GoToTargetScene 8 a "));
            return;
        }
        Assert.Null(left);
        Assert.False(Store.HasTeam(Team));
        Assert.All(units, unit => Assert.Equal((-1, E_AIType.Ramble), (unit.teamId, unit.PlayerUnitData!.aiType)));
        Assert.Contains($"CoatardManager.OnRemoveBattlearrayDetail {Team}", Told());
    }

    [Fact]
    public void A_deletion_is_asked_for_until_it_is_answered()
    {
        Gather(E_TeamBattleType.Out, Team, "a");
        Minds.ReqDeleteTeam(Team, false);
        Minds.ReqCreateOutTeam(Store.GetTeam(Team)!);
        Assert.Equal([$"Game.OnReqDeleteTeamId {Team}"], Told());
        Store.RemoveTeamData(Team);
        MsgEvent.Broadcast(Event_Name.ClearPrevSceneData, 101, 101);
        Assert.Contains($"Game.OnReqDeleteTeamId {Team}", Told());
        Minds.ForceDissTeam(Team, false);
        MsgEvent.Broadcast(Event_Name.OnReConnectingSuccess);
        Assert.DoesNotContain($"Game.OnReqDeleteTeamId {Team}", Told());
    }

    [Theory]
    [InlineData(E_AIType.Healing)]
    [InlineData(E_AIType.BuyWeapon)]
    public void Nobody_waits_for_a_leader_who_is_sent_elsewhere_and_he_may_join_others(E_AIType errand)
    {
        var units = Gather(E_TeamBattleType.Out, Team, "a", "b");
        Array.ForEach(units, unit => unit.PlayerUnitData!.isExistTeam = true);
        Send("b");
        Assert.Equal(["a", ""], Store.GetTeam(Team)!.GetMemberList()[..2]);
        Send("a");
        Assert.False(Store.HasTeam(Team));
        Assert.All(units, unit => Assert.Equal((-1, errand, false), (unit.teamId, unit.PlayerUnitData!.aiType, unit.PlayerUnitData.isExistTeam)));

        void Send(string uid)
        {
            if (errand == E_AIType.Healing)
                LuaHelper.GetObjectManager()!.ForceExcuteAI(uid, errand);
            else
                LuaHelper.GetObjectManager()!.ExcuteForceBuyAI(uid, errand, null);
        }
    }

    [Fact]
    public void Who_loses_his_place_in_a_squad_is_free_unless_he_went_elsewhere()
    {
        var plan = Store.CreatePreviewTeam();
        int squad = Store.GetInnerIdByPrevId(plan.teamId);
        var units = Gather(E_TeamBattleType.Inner, squad, "moved", "out", "elsewhere");
        units[2].teamId = 160;
        Array.ForEach(units, unit => unit.PlayerUnitData!.isExistTeam = true);
        Arrive("new", E_AIType.Ramble);
        plan.AddTeamMember("new", E_RaceType.None);
        plan.AddTeamMember("moved", E_RaceType.None);
        Minds.ReqDeleteTeam(squad, true);
        Assert.Equal(["new", "moved", "", ""], Store.GetTeam(squad)!.GetMemberList()[..4]);
        Assert.Equal([squad, -1, 160], units.Select(unit => unit.teamId));
        Assert.Equal([true, false, true], units.Select(unit => unit.PlayerUnitData!.isExistTeam));
        Assert.Equal([E_AIType.Ramble, E_AIType.Ramble, E_AIType.JoinTeam], units.Select(unit => unit.PlayerUnitData!.aiType));
    }

    [Fact]
    public void However_many_squads_there_are_each_has_a_team_of_its_own()
    {
        int others = Store.NewTeamId();
        Gather(E_TeamBattleType.Out, others, "a", "b");
        Arrive("c", E_AIType.Ramble);
        var squads = Enumerable.Range(0, 12).Select(_ => Store.CreatePreviewTeam()).ToArray();
        squads[9].AddTeamMember("c", E_RaceType.None);
        LuaHelper.GetObjectManager()!.NotifyInnerTeamExperRisk(301, false, "c", "", "", "", "");
        Assert.Equal(["a", "b"], Store.GetTeam(others)!.GetMemberList()[..2]);
        Assert.DoesNotContain(Store.NewTeamId(), squads.Select(squad => Store.GetInnerIdByPrevId(squad.teamId)));
    }

    [Fact]
    public void Who_has_joined_others_stays_with_them_when_his_old_team_ends_at_last()
    {
        const int old = 140;
        Store.CreateTeam(old, 0, E_TeamBattleType.Out).AddTeamMember("a", E_RaceType.None);
        Store.GetTeam(old)!.Leave(301, isFirst: false);
        var units = Gather(E_TeamBattleType.Out, Team, "a", "b");
        Minds.ForceDissTeam(old, true);
        Assert.False(Store.HasTeam(old));
        Assert.All(units, unit => Assert.Equal((Team, E_AIType.JoinTeam), (unit.teamId, unit.curExcuteAI)));
    }

    [Fact]
    public void A_recall_reaches_the_team_in_which_he_is_now()
    {
        foreach (int id in new[] { 140, Team })
        {
            Store.CreateTeam(id, 0, E_TeamBattleType.Out).Leave(301, isFirst: false);
            Store.GetTeam(id)!.Confirm();
        }
        Store.GetTeam(140)!.AddTeamMember("a", E_RaceType.None);
        var units = Gather(E_TeamBattleType.Out, Team, "a", "b");
        LuaHelper.GetObjectManager()!.RecallTeamMembers("a");
        Assert.Contains($"Game.OnReqDeleteTeamId {Team}", Told());
        Assert.All(units, unit => Assert.Equal(E_AIType.Ramble, unit.curExcuteAI));
    }

    /// <summary>Its message clears what the game has noted of the team.</summary>
    [Fact]
    public void The_server_hears_of_a_recall_though_it_has_just_told_of_the_team()
    {
        Arrive("a", E_AIType.Ramble);
        LuaHelper.GetObjectManager()!.NotifyInnerTeamExperRisk(301, false, "a", "", "", "", "");
        int team = Store.TryGetTeamId("a", true);
        Script($"Util.OnNotifyOneBattlearrayDetail {{ m_battlearray_id = {team}, m_battlearray_type = 1, m_battlearray_pos1 = 'a' }}");
        LuaHelper.GetObjectManager()!.RecallTeamMembers("a");
        Assert.Contains($"Game.OnReqDeleteTeamId {team}", Told());
    }

    /// <summary>The server ends its team while it is asked how the adventure went.</summary>
    [Fact]
    public void A_squad_travels_again_after_an_adventure_of_which_nobody_heard()
    {
        var lead = Arrive("a", E_AIType.Ramble);
        Store.CreatePreviewTeam().AddTeamMember("a", E_RaceType.None);
        Send();
        Pass(2);
        Assert.Contains(Told(), told => told.StartsWith("PlayerAIManager.ReqExperRisk"));
        Minds.ForceDissTeam(lead.teamId, true);
        Assert.Equal(E_AIType.Ramble, lead.curExcuteAI);
        Send();
        MsgEvent.Broadcast(Event_Name.ClearPrevSceneData, 101, 101);
        MsgEvent.Broadcast(Event_Name.LoadSceneEnd, true, "m101");
        Assert.Equal((E_AIType.ExperRisk, true), (lead.curExcuteAI, lead.BehaviourTreeOwner!.IsRunning));

        static void Send() => LuaHelper.GetObjectManager()!.NotifyInnerTeamExperRisk(301, false, "a", "", "", "", "");
    }

    [Fact]
    public void Whoever_is_at_home_goes_on_when_the_lead_of_his_squad_leaves_the_school()
    {
        var plan = Store.CreatePreviewTeam();
        var squad = Store.CreateInnerTeamByPrev(plan.teamId)!;
        var units = new[] { "a", "b" }.Select(uid => Arrive(uid, E_AIType.Dancing)).ToArray();
        foreach (var unit in units)
        {
            plan.AddTeamMember(unit.PlayerUnitData!.uid, E_RaceType.None);
            squad.AddTeamMember(unit.PlayerUnitData!.uid, E_RaceType.None);
            unit.teamId = squad.teamId;
        }
        squad.Confirm(); // it has travelled before
        App.RunFrames(2);
        Util.DiscardCoatard("a");
        Assert.Equal((squad.teamId, E_AIType.Dancing), (units[1].teamId, units[1].curExcuteAI));
        Assert.Equal(["", "b"], squad.GetMemberList()[..2]);
    }

    [Fact]
    public void Who_comes_back_from_a_fight_whose_team_has_gone_may_join_another()
    {
        var unit = Arrive("a", E_AIType.Ramble);
        App.RunFrames(1);
        LuaHelper.GetObjectManager()!.NotifyInnerTeamExperRisk(301, true, "a", "", "", "", "");
        LuaHelper.GetObjectManager()!.NotifyCreateTeamResult(true, unit.teamId);
        Assert.True(unit.PlayerUnitData!.isExistTeam);
        Store.RemoveTeamData(unit.teamId);
        MsgEvent.Broadcast(Event_Name.LoadSceneEnd, true, "m101");
        Assert.Equal((-1, false, E_AIType.Ramble), (unit.teamId, unit.PlayerUnitData.isExistTeam, unit.curExcuteAI));
    }

    [Fact]
    public void A_team_leaves_in_time_though_its_founder_was_given_something_else_to_do()
    {
        var (founder, other) = (Arrive("a", E_AIType.JoinTeam), Arrive("b", E_AIType.JoinTeam));
        App.RunFrames(1);
        founder.ForceExcuteAI(E_AIType.Dancing, GameConst.MainSceneID, false);
        Pass(124);
        Assert.True(Store.IsStartOffTeam(founder.teamId));
        Assert.True(founder.isRiding && other.isRiding);
    }

    [Fact]
    public void Who_was_sent_away_from_the_team_that_he_had_founded_founds_another()
    {
        var founder = Arrive("a", E_AIType.JoinTeam);
        App.RunFrames(2);
        int first = founder.teamId;
        LuaHelper.GetObjectManager()!.ExcuteForceBuyAI("a", E_AIType.BuyWeapon, null);
        Assert.Equal(-1, founder.teamId);
        founder.StartCheckExcuteAI(E_AIType.JoinTeam);
        App.RunFrames(2);
        Assert.InRange(founder.teamId, first + 1, int.MaxValue);
    }

    [Fact]
    public void A_team_leaves_though_its_lead_begins_anew_while_his_model_is_fetched()
    {
        Script("tables.CoatardTemplate, tables.ClientModelTemplate = { [1] = { nModelId = 5 } }, { [5] = { szModelName = 'build_outdoor_article_033_parent' } }");
        var lead = Arrive("a", E_AIType.JoinTeam, record => record.tempId = 1);
        App.RunFrames(2);
        lead.modelTran!.Object.DestroyNow();
        MsgEvent.Broadcast(Event_Name.OnCheckCanTeamStartOff, lead.teamId, new Vector3(50, 10, 190));
        Util.ResetStartPlayerAI("a");
        Pass(2);
        Assert.True(lead.isRiding);
    }

    [Fact]
    public void Nobody_joins_the_sides_of_a_fight()
    {
        int side = Store.CreateTeam(E_TeamBattleType.Robot, isTemp: true).teamId;
        Assert.NotEqual(side, Arrive("a", E_AIType.JoinTeam).teamId);
        Assert.Equal(0, Store.GetTeam(side)!.memberCount);
    }

    [Fact]
    public void Everybody_stops_for_a_change_of_scene_and_goes_on_after_it()
    {
        var unit = Arrive("a", E_AIType.Dancing);
        App.RunFrames(3);
        Assert.True(unit.BehaviourTreeOwner!.IsRunning);
        MsgEvent.Broadcast(Event_Name.ClearPrevSceneData, 101, 101);
        Assert.Equal((false, GameConst.preSpawnPos), (unit.BehaviourTreeOwner.IsRunning, unit.modelTran!.LocalPosition));
        MsgEvent.Broadcast(Event_Name.LoadSceneEnd, true, "m101");
        App.RunFrames(2);
        Assert.Equal((true, Vector3.Zero), (unit.BehaviourTreeOwner.IsRunning, unit.modelTran!.LocalPosition));

        MsgEvent.Broadcast(Event_Name.OnStartReConnecting);
        Assert.False(unit.BehaviourTreeOwner.IsRunning);
        MsgEvent.Broadcast(Event_Name.OnReConnectingSuccess);
        Assert.True(unit.BehaviourTreeOwner.IsRunning);

        MsgEvent.Broadcast(Event_Name.ClearPrevSceneData, 101, 301);
        Assert.Null(unit.modelTran);
        Assert.Empty(Errors);
    }
}
