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

    static string[] Visited => [.. BuildDataMgr.Instance.GetBuildDataDict().Values.Where(build => build.isPayavisit)
        .Select(build => $"{build.tempId} {build.gridIndex} {build.buildState}").Order()];

    /// <summary>Whoever asks for a visit sees the school, and nothing else.</summary>
    static void OnlyShow() => Lua("Network.On('Visited', Util.StartGotoPayavisit)");

    static object? Lua(string code) => LuaHelper.GetLuaManager()!.Lua!.Run(code) is [var first, ..] ? first : null;

    [Theory]
    [InlineData("Network.Send('Visit', { character = 10002 })", "10102 40288 None", "10302 40576 None", "11101 45078 BuildFinish", "11501 40600 OpenBox",
        "50001 42093 BuildFinish", "50001 42098 BuildFinish")]
    [InlineData("Network.Send('Visit', { character = 10003 })", "10101 38488", "10301 39376", "50001 44194", "50001 44198")]
    [InlineData("Util.PayavisitRobotSchool({ szBuildTab = { { tempId = 10101, gridIndex = 40288 }, { tempId = 11101, gridIndex = 45078 } } }, {}, 1)",
        "10101 40288 BuildFinish", "11101 45078 BuildFinish")]
    public void The_own_school_is_whole_after_a_visit(string visit, params string[] buildings)
    {
        var before = SchoolState.Look();
        OnlyShow();
        Lua(visit);
        school.Game.RunUntil(() => Visited.Length == buildings.Length, 900);
        Assert.All(Visited.Zip(buildings), pair => Assert.StartsWith(pair.Second, pair.First));
        Assert.Equal(buildings.Length, SchoolState.Houses.Length);
        Lua("Util.BackMainScene(101) Guests.Place()");
        school.Pass(6);
        Assert.Equal(before, SchoolState.Look());
        Assert.Empty(Visited);
        Assert.Empty(school.Game.Errors);
    }

    /// <summary>Once: the server remembers who has been there.</summary>
    [Theory]
    [InlineData("云栖", "btnOpenBox", 200, "主人留给客人的礼物")]
    [InlineData("荒山小院", "btnPilfer", 30, "30 块灵石")]
    public void What_lies_there_is_the_visitors(string name, string button, int silver, string answer)
    {
        for (int i = 0; i < 2; i++)
        {
            object before = Lua("return MainCharData.silver")!;
            school.Visit(name);
            school.Game.RunUntil(() => Button() != null, 900);
            school.Settle();
            school.Click(Button()!);
            school.Game.RunUntil(() => PlayedGame.TextOf(Stage.Current.Root).Contains(i == 0 ? answer : "已经拿过了"));
            Assert.Null(Button());
            Assert.Equal(Convert.ToInt32(before) + (i == 0 ? silver : 0), Convert.ToInt32(Lua("return MainCharData.silver")));
            if (PlayedGame.UI("Tip/Present") != null)
                school.Click("Tip/Present", "window/btnClose");
            school.Click("MainPanel/Away", "btnBack");
            school.Pass(2);
        }

        UIElement? Button() => InternalUtil.GetAssignChildrens(HeadBuildInfoMgr.Instance.mainView!,
            element => element.Name == button && element.InternalVisible, false).FirstOrDefault();
    }

    [Fact]
    public void Whoever_is_away_comes_nearer_meanwhile()
    {
        const int team = 301, visit = 40;
        int left = Util.GetCoatardExperienceBackTime(team);
        OnlyShow();
        Lua("Network.Send('Visit', { character = 10002 })");
        school.Game.RunUntil(() => Visited.Length == 6, 900);
        school.Pass(visit);
        Lua("Util.BackMainScene(101) Guests.Place()");
        school.Pass(2);
        Assert.InRange(Util.GetCoatardExperienceBackTime(team), 1, left - visit);
    }

    /// <summary>On a slow road the player has begun something else when the answer to a visit comes.</summary>
    [Theory]
    [InlineData("SchoolLayoutEditorCtrl.Open()", "BuildingMain/Editor")]
    [InlineData("NewbieStoryCtrl.Play(4)", "Showcase/Story")]
    [InlineData("Dungeon.Start(401, { 'c6', 'c7' })", "Battle/Main")]
    public void A_late_answer_leads_nobody_away(string deed, string panel)
    {
        school.ChooseSchool("云栖");
        school.Server.Delay = 2;
        school.Click("Battle/Schools", "window/btnVisit");
        school.Game.RunUntil(() => PlayedGame.UI("Tip/Wait") != null);
        school.Server.Delay = 0;
        Lua(deed);
        school.Pass(6);
        Assert.Equal((panel, null), (PlayedGame.UI(panel)?.Address, PlayedGame.UI("MainPanel/Away")?.Address));
        Assert.False(LuaHelper.GetSceneManager()!.isInOtherSchoolScene);
        Assert.Null(PlayedGame.UI("Tip/Wait"));
    }

    /// <summary>He makes room for a look into a house, and plays a part in a story.</summary>
    [Theory]
    [InlineData("MainPanel/Away", "btnBack")]
    [InlineData("Showcase/Story", "btnEnd")]
    public void The_gatekeeper_comes_back(string panel, string wayBack)
    {
        static bool IsThere() => World.Find("gatekeeper") is { ActiveInScene: true };

        Assert.True(IsThere());
        if (panel == "MainPanel/Away")
            school.LookInto("b2");
        else
            school.Watch("习剑");
        school.Game.RunUntil(() => PlayedGame.UI(panel) != null, 900);
        school.Pass(3);
        school.Click(panel, wayBack);
        school.Pass(6);
        Assert.True(IsThere());
    }

    [Fact]
    public void A_house_that_is_finished_during_a_look_into_another_stands_on_the_ground()
    {
        school.Order("炼器坊");
        school.Pass(8);
        var place = PlayedSchool.Building("b14").Transform.Position;
        school.LookAt("b2");
        school.LookInto("b2");
        school.Game.RunUntil(() => PlayedGame.UI("MainPanel/Away") != null);
        for (int seconds = 0; seconds < 120 && BuildDataMgr.Instance.GetBuildDataDict()["b14"].completeTime != 0; seconds++)
            school.Pass(1);
        school.Click("MainPanel/Away", "btnBack");
        school.Pass(3);
        Assert.Equal((0u, place), (BuildDataMgr.Instance.GetBuildDataDict()["b14"].completeTime, PlayedSchool.Building("b14").Transform.Position));
    }

    /// <summary>From one to the next, back while things were loading, without a connection, and out of the game.</summary>
    [Fact]
    public void A_visit_may_end_in_any_way()
    {
        var before = SchoolState.Look();
        OnlyShow();
        Lua("Network.Send('Visit', { character = 10002 })");
        school.Game.RunUntil(() => Visited.Length == 6, 900);
        Lua("Network.Send('Visit', { character = 10003 })");
        school.Game.RunUntil(() => Visited.Length == 4, 900);
        Assert.Equal(4, SchoolState.Houses.Length);
        Assert.Single(PlayedSchool.Objects.GetPlayerGos().Values, person => person.Get<PlayerUnitCtrl>()!.UnitType == E_UnitType.Robot);
        Lua("Util.BackMainScene(101) Guests.Place()");
        school.Pass(6);
        Assert.Equal(before, SchoolState.Look());

        Lua("Util.PayavisitRobotSchool({ szBuildTab = { { tempId = 10101, gridIndex = 40288 } } }, { { coatardId = 1003 } }, 1)");
        Lua("Util.BackMainScene(101) Guests.Place()");
        school.Pass(6);
        Assert.Equal(before, SchoolState.Look());

        Lua("Network.Send('Visit', { character = 10002 })");
        school.Game.RunUntil(() => Visited.Length == 6, 900);
        school.Server.Drop(Practice.ServerRole.Gate);
        school.Game.RunUntil(() => PlayedGame.TextOf(Stage.Current.Root).Contains("正在重新连接"), 900);
        school.Game.RunUntil(() => !PlayedGame.TextOf(Stage.Current.Root).Contains("正在重新连接"), 3000);
        Assert.Equal(6, Visited.Length);
        Lua("Util.BackMainScene(101) Guests.Place()");
        school.Pass(6);
        Assert.Equal(before, SchoolState.Look());

        Lua("Network.Send('Visit', { character = 10002 })");
        school.Game.RunUntil(() => Visited.Length == 6, 900);
        Lua("School.Leave('')");
        school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        Assert.DoesNotContain(World.Objects(), thing => thing.Get<PlayerUnitCtrl>() != null || thing.Get<BuildSnapUnit>() != null);
        school.Enter();
        school.Pass(20);
        Assert.Equal(before, SchoolState.Look());
        Assert.Empty(school.Game.Errors);
    }
}
