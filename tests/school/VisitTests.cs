namespace Tests.School;

/// <summary>Into other schools and home again, where everything is as before.</summary>
public sealed class VisitTests : IDisposable
{
    readonly PlayedSchool school = new();

    public VisitTests()
    {
        school.Enter();
        school.Game.RunUntil(() => PlayedSchool.Objects.GetPlayerGos().GetValueOrDefault("c8")?.Get<PlayerUnitCtrl>()?.IsInitModel == true, 3000);
        school.Pass(6);
    }

    public void Dispose() => school.Dispose();

    static string[] Houses => [.. PlayedSchool.Objects.GetBuildingGoDict().Select(pair =>
        $"{pair.Key} {pair.Value.Transform.Position:0.0} {pair.Value.Transform.Child(0).Euler.Y:0} {HeadBuildInfoMgr.Instance.TryGetHeadInfo(pair.Key, out _)}").Order()];

    static string[] Visited => [.. BuildDataMgr.Instance.GetBuildDataDict().Values.Where(build => build.isPayavisit)
        .Select(build => $"{build.tempId} {build.gridIndex} {build.buildState}").Order()];

    /// <summary>Land that is still locked, and which of it shows a sign.</summary>
    static IEnumerable<string> Areas => Enumerable.Range(0, PlayedSchool.Objects.GetBuildingGoGroup().Transform.ChildCount)
        .Select(i => PlayedSchool.Objects.GetBuildingGoGroup().Transform.Child(i).Object)
        .Where(thing => thing.Name.StartsWith("LockUnopenArea") && thing.ActiveInScene)
        .Select(area => $"{area.Name} {HeadBuildInfoMgr.Instance.TryGetHeadInfo(area.Name, out _)}").Order();

    static object? Lua(string code) => LuaHelper.GetLuaManager()!.Lua!.Run(code) is [var first, ..] ? first : null;

    /// <summary>Buildings with their views, locked land, residents, disciples and guests: who is there, and whether he has a model.</summary>
    static string[] State() =>
    [
        .. Houses,
        .. PlayedSchool.Objects.GetBuildingNpcGoDict().Keys.Select(uid => "resident " + uid.Split('_')[0]).Order(),
        .. PlayedSchool.Objects.GetPlayerGos().Select(pair => $"disciple {pair.Key} {pair.Value.Get<PlayerUnitCtrl>()!.modelTran != null}").Order(),
        .. PlayedSchool.Objects.GetOtherPlayerGoDict().Keys.Select(uid => uid.Split('_')[0]).Order(),
        .. Areas,
        .. World.AllTagged(GameConst.NpcTag).Select(person => person.Name.Split('_')[0]).Order(),
    ];

    [Theory]
    [InlineData("Network.Send('Visit', { character = 10002 })", "10102 40288 None", "10302 40576 None", "11101 45078 BuildFinish", "11501 40600 OpenBox",
        "50001 42093 BuildFinish", "50001 42098 BuildFinish")]
    [InlineData("Network.Send('Visit', { character = 10003 })", "10101 38488", "10301 39376", "50001 44194", "50001 44198")]
    [InlineData("Util.PayavisitRobotSchool({ szBuildTab = { { tempId = 10101, gridIndex = 40288 }, { tempId = 11101, gridIndex = 45078 } } }, {}, 1)",
        "10101 40288 BuildFinish", "11101 45078 BuildFinish")]
    public void The_own_school_is_whole_after_a_visit(string visit, params string[] buildings)
    {
        var before = State();
        Lua(visit);
        school.Game.RunUntil(() => Visited.Length == buildings.Length, 900);
        Assert.All(Visited.Zip(buildings), pair => Assert.StartsWith(pair.Second, pair.First));
        Assert.Equal(buildings.Length, Houses.Length);
        Lua("Util.BackMainScene(101) Guests.Place()");
        school.Pass(6);
        Assert.Equal(before, State());
        Assert.Empty(Visited);
        Assert.Empty(school.Game.Errors);
    }

    /// <summary>From one to the next, back while things were loading, without a connection, and out of the game.</summary>
    [Fact]
    public void A_visit_may_end_in_any_way()
    {
        var before = State();
        Lua("Network.Send('Visit', { character = 10002 })");
        school.Game.RunUntil(() => Visited.Length == 6, 900);
        Lua("Network.Send('Visit', { character = 10003 })");
        school.Game.RunUntil(() => Visited.Length == 4, 900);
        Assert.Equal(4, Houses.Length);
        Assert.Single(PlayedSchool.Objects.GetPlayerGos().Values, person => person.Get<PlayerUnitCtrl>()!.UnitType == E_UnitType.Robot);
        Lua("Util.BackMainScene(101) Guests.Place()");
        school.Pass(6);
        Assert.Equal(before, State());

        Lua("Util.PayavisitRobotSchool({ szBuildTab = { { tempId = 10101, gridIndex = 40288 } } }, { { coatardId = 1003 } }, 1)");
        Lua("Util.BackMainScene(101) Guests.Place()");
        school.Pass(6);
        Assert.Equal(before, State());

        Lua("Network.Send('Visit', { character = 10002 })");
        school.Game.RunUntil(() => Visited.Length == 6, 900);
        school.Server.Drop(Practice.ServerRole.Gate);
        school.Game.RunUntil(() => PlayedGame.TextOf(Stage.Current.Root).Contains("正在重新连接"), 900);
        school.Game.RunUntil(() => !PlayedGame.TextOf(Stage.Current.Root).Contains("正在重新连接"), 3000);
        Assert.Equal(6, Visited.Length);
        Lua("Util.BackMainScene(101) Guests.Place()");
        school.Pass(6);
        Assert.Equal(before, State());

        Lua("Network.Send('Visit', { character = 10002 })");
        school.Game.RunUntil(() => Visited.Length == 6, 900);
        Lua("School.Leave('')");
        school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        Assert.DoesNotContain(World.Objects(), thing => thing.Get<PlayerUnitCtrl>() != null || thing.Get<BuildSnapUnit>() != null);
        school.Enter();
        school.Pass(20);
        Assert.Equal(before, State());
        Assert.Empty(school.Game.Errors);
    }
}
