namespace Tests.Disciples;

public class DiscipleTests : DiscipleTest
{
    [Fact]
    public void One_thing_follows_another_and_the_server_hears_of_it()
    {
        var unit = Arrive("c1", E_AIType.Dancing);
        var done = new HashSet<E_AIType>();
        var told = new List<string>();
        for (int second = 0; second < 40; second++)
        {
            done.Add(unit.curExcuteAI);
            Pass(1);
            told.AddRange(Told());
        }
        Assert.Equal([E_AIType.Dancing, E_AIType.Ramble], done.Order());
        Assert.Contains("Game.OnReqCoatardAIInfo c1 3 101", told);
        Assert.Contains("Game.OnReqCoatardAIInfo c1 6 101", told);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Who_finds_no_way_three_times_in_a_row_stands_and_complains_until_he_finds_one()
    {
        var unit = Arrive("c1", E_AIType.Ramble);
        App.RunFrames(3);
        unit.OnFindAITargetPathError(true);
        unit.OnFindAITargetPathError(true);
        Assert.True(unit.BehaviourTreeOwner!.IsRunning);
        unit.OnFindAITargetPathError(false);
        for (int i = 0; i < 3; i++)
            unit.OnFindAITargetPathError(true);
        Assert.False(unit.BehaviourTreeOwner.IsRunning);
        Assert.True(unit.IsCallPending("RandomWayWardDialog"));
        unit.ResetWayWardState(false);
        Assert.True(unit.BehaviourTreeOwner.IsRunning);
        Assert.False(unit.IsCallPending("RandomWayWardDialog"));
    }

    [Fact]
    public void An_answer_that_comes_too_late_leaves_him_alone()
    {
        var unit = Arrive("c1", E_AIType.Dancing);
        App.RunFrames(3);
        unit.ExcuteAIResultSuccess(E_AIType.BuyWeapon, true, 109, 3002, 5);
        unit.ExcuteAIResultFailure(E_AIType.BuyWeapon);
        unit.ExcuteSaleItemSuccess();
        unit.PlayerUnitData!.healCompleteTime = 9;
        unit.ExcuteHealingSuccess();
        Assert.True(unit.BehaviourTreeOwner!.IsRunning);
        Assert.False(unit.IsCallPending());
        Assert.Equal((E_AIType.Dancing, 0u), (unit.PlayerUnitData.aiType, unit.PlayerUnitData.healCompleteTime));
    }

    [Fact]
    public void The_server_hears_again_of_somebody_of_whom_it_thinks_otherwise()
    {
        var unit = Arrive("c1", E_AIType.Ramble);
        App.RunFrames(3);
        Told();
        var wounded = Store.CreateUpdatePlayerData();
        (wounded.uid, wounded.aiType, wounded.curSceneId, wounded.excuteTime) = ("c1", E_AIType.Healing, GameConst.MainSceneID, 900);
        DiscipleNews.Update(wounded);
        Assert.Contains("Game.OnReqCoatardAIInfo c1 6 101", Told());
        Assert.Equal((E_AIType.Ramble, E_AIType.Ramble), (unit.curExcuteAI, unit.PlayerUnitData!.aiType));
    }

    /// <summary>100 seconds after they left; the first adventure of a team takes 60 seconds, later ones 600.</summary>
    [Theory]
    [InlineData("lead", 301, true, false, E_AIType.ExperRisk, 500)]
    [InlineData("lead", 301, true, true, E_AIType.ExperRisk, 0.01f)]
    [InlineData("member", 301, true, false, E_AIType.ExperRisk, 0)]
    [InlineData("lead", 301, false, false, E_AIType.Ramble, 0)]
    [InlineData("nobody", 301, true, false, E_AIType.Ramble, 0)]
    public void An_adventurer_goes_on_where_the_server_left_him(string uid, int scene, bool isAway, bool isFirst, E_AIType activity, float left)
    {
        var team = Store.CreateTeam(301, 60, E_TeamBattleType.Out);
        team.AddTeamMember("lead", E_RaceType.None);
        team.AddTeamMember("member", E_RaceType.None);
        (team.isReality, team.isStartOff, team.isFirstTran) = (true, isAway, isFirst);
        var unit = Arrive(uid, E_AIType.ExperRisk, record => (record.curSceneId, record.excuteTime) = (scene, 900));
        App.RunFrames(2);
        Assert.Equal((activity, left), (unit.curExcuteAI, unit.riskLeftCycleTime));
        Assert.Equal(activity == E_AIType.Ramble, unit.CurSceneID == GameConst.MainSceneID);
        Assert.Equal(uid != "member", unit.BehaviourTreeOwner!.IsRunning);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_full_team_rides_off_travels_and_comes_home()
    {
        string[] names = ["a", "b", "c", "d", "e"];
        var units = names.Select(name => Arrive(name, E_AIType.JoinTeam)).ToArray();
        Assert.Single(units.Select(unit => unit.teamId).Distinct());
        int id = units[0].teamId;
        Store.SetTeamGoToScene(id, 301);
        App.RunFrames(1);
        MsgEvent.Broadcast(Event_Name.OnPlayerTeamStartOff, id, QVAIUtil.GetRandomExperStartOffPos());
        Assert.All(units, unit => Assert.True(unit.isRiding));
        var before = units[1].CacheTransform!.Position;
        Pass(4);
        Assert.True(units[1].CacheTransform!.Position.Y > before.Y + 1);
        Pass(60);
        Assert.All(units, unit => Assert.False(unit.isRiding));
        Assert.Single(Told(), call => call.StartsWith("Game.OnReqCreateBattleTeam"));

        Store.GetTeam(id)!.isReality = true;
        MsgEvent.Broadcast(Event_Name.OnCreatePlayerTeamSuccess, id);
        Assert.All(units, unit => Assert.Equal((E_AIType.ExperRisk, GameConst.preSpawnPos), (unit.curExcuteAI, unit.modelTran!.LocalPosition)));
        Assert.Equal(names[..1], units.Where(unit => unit.BehaviourTreeOwner!.IsRunning).Select(unit => unit.PlayerUnitData!.uid));
        Pass(2);
        Assert.Single(Told(), call => call == $"PlayerAIManager.ReqExperRisk {id} 301");

        var home = QVAIUtil.GetRandomExperComebackPos();
        foreach (var unit in units)
            unit.OnExperRiskSuccess(id, 1, home);
        Store.RemoveTeamData(id);
        Assert.All(units, unit => Assert.True(unit.isRiding && unit.teamId == -1 && !unit.PlayerUnitData!.isExistTeam && unit.modelTran!.LocalPosition == Vector3.Zero));
        Pass(60);
        Assert.All(units, unit => Assert.True(!unit.isRiding && unit.BehaviourTreeOwner!.IsRunning));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_visitor_leaves_whether_or_not_he_could_buy()
    {
        foreach (int price in new[] { 0, 5 })
        {
            var visitor = Arrive("v" + price, E_AIType.BuyXuanXingShi, record =>
                (record.unitType, record.coinCount, record.lastStageId) = (E_UnitType.OutPlayer, price, 3001));
            visitor.OnExcuteAIEnd(null);
            Pass(90);
            Assert.True(visitor.IsDestroyed);
        }
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_visitor_is_gone_though_his_mount_was_just_coming()
    {
        var visitor = Arrive("v", E_AIType.BuyXuanXingShi, record => record.unitType = E_UnitType.OutPlayer);
        visitor.OnStartRide(new Vector3(50, 0, 50));
        App.RunFrames(3);
        visitor.OnRideMoveEnd(true);
        Assert.True(visitor.IsDestroyed);
    }

    [Fact]
    public void Who_is_sent_to_a_shop_gets_off_his_mount()
    {
        var unit = Arrive("a", E_AIType.Ramble);
        var group = unit.CacheTransform!.Parent;
        unit.OnStartRide(new Vector3(50, 0, 50));
        Pass(4);
        Assert.NotSame(group, unit.CacheTransform.Parent);
        unit.ExcuteForceBuyAI(E_AIType.BuyWeapon, null);
        Assert.Equal((false, group), (unit.isRiding, unit.CacheTransform.Parent));
    }
}
