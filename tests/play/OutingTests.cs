using Practice;
using Tests.School;

namespace Tests.Play;

/// <summary>
/// The player sets out, and the server takes its time. Whatever happens before its answer is there, he stands in his school
/// with all its buttons, or where he went last.
/// </summary>
public sealed class OutingTests : IDisposable
{
    const string Wait = "Tip/Wait", Room = "MainPanel/Away";
    const int EndRun = 933;

    readonly PlayedSchool school = new();
    readonly string[] known;

    public OutingTests()
    {
        school.Enter();
        school.Pass(3);
        known = PlayedSchool.Known();
    }

    public void Dispose()
    {
        school.Dispose();
        Assert.Empty(school.Game.Errors);
    }

    [Theory]
    [InlineData("Visits.Go(10002)")]
    [InlineData("Duels.Challenge(10002)")]
    [InlineData("Duels.Watch(10002)")]
    [InlineData("Duels.Foresee(401)")]
    [InlineData("Dungeon.Start(401, { 'c6', 'c7' })")]
    public void An_answer_that_nobody_waits_for_leads_nowhere(string setOut)
    {
        Ask(setOut);
        Escape();
        App.RunFrames(3);
        Assert.Null(PlayedGame.UI(Wait));
        school.Pass(7);
        IsHome();
        // the server has begun a run by then
        Assert.Equal(setOut.StartsWith("Dungeon") ? 1 : 0, school.Server.Arrivals.Count(message => message.Id == EndRun));

        school.Server.Refusal = "今日不便";
        Ask(setOut);
        school.Pass(4);
        school.Server.Refusal = null;
        school.Pass(6); // a team asks again for its end
        IsHome();

        if (!setOut.StartsWith("Dungeon")) // a team on its way asks again
        {
            Ask(setOut);
            school.Server.Drop(ServerRole.Gate);
            school.Server.Delay = 0;
            school.Game.RunUntil(() => PlayedGame.TextOf(PlayedGame.UI(Wait)!).Contains("正在重新连接"));
            for (int i = 0; i < 30 && PlayedGame.UI(Wait) != null; i++)
                school.Pass(1);
            IsHome();
        }

        Ask(setOut);
        Lua("School.Leave('')");
        school.Server.Delay = 0;
        school.Pass(3);
        school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        school.Enter();
        school.Pass(3);
        IsHome();

        // the last wish counts
        Ask(setOut);
        Lua("Visits.Go(10003)");
        school.Pass(6);
        Assert.Contains("听涛", PlayedGame.TextOf(PlayedGame.UI(Room)!));
        Escape();
        IsHome();
    }

    /// <summary>He has set out with others before the server has let him go.</summary>
    [Fact]
    public void Whoever_leaves_the_school_holds_up_nobody()
    {
        school.Server.Delay = 3;
        Lua("Network.Send('Dismiss', { uid = 'c6' }) Dungeon.Start(401, { 'c7', 'c6' })");
        school.Pass(12);
        IsHome();
    }

    /// <summary>The server says so before it lets them go, and once more in the fight.</summary>
    [Fact]
    public void A_team_fights_without_those_who_have_left_the_school()
    {
        Ask("Dungeon.Start(401, { 'c7', 'c6', 'c8' })");
        Dismiss("c6");
        for (int i = 0; i < 60 && PlayedGame.UI("Battle/Main") == null; i++)
            school.Pass(1);
        Dismiss("c8");
        school.Pass(2);
        Assert.Equal(1, ((UIList)((UIComponent)PlayedGame.UI("Battle/Main")!).Child("fighters")!).ItemCount);

        void Dismiss(string uid) => school.Server.Send(ServerRole.Gate, 964, body => body.WriteString(uid));
    }

    /// <summary>A window takes its time, above all the first one.</summary>
    [Theory]
    [InlineData("Visits.GoToNobody()", Room)]
    [InlineData("School.Leave('')", "Login/Main")]
    public void No_window_comes_after_the_player_has_gone(string wayOut, string place)
    {
        Lua("TeamCtrl.Open() " + wayOut);
        school.Game.RunUntil(() => PlayedGame.UI(place) != null);
        school.Pass(2);
        Assert.Null(PlayedGame.UI("BuildingMain/Team"));
    }

    /// <summary>From the middle of the editor into a dungeon, out of which the key alone leads.</summary>
    [Fact]
    public void He_comes_back_to_what_he_has_moved_and_to_everybody()
    {
        string[] people = People();
        school.TakeUp("b2");
        school.Drag(PlayedSchool.Pixel("b2"), PlayedSchool.Pixel(42376));
        school.ClickMenu("btnSure");
        Lua("Dungeon.Start(401, { 'c6', 'c7' })");
        for (int i = 0; i < 60 && PlayedGame.UI("Battle/Main") == null; i++)
            school.Pass(1);
        for (int i = 0; i < 60 && PlayedGame.UI("MainPanel/Main") == null; i++)
        {
            Escape();
            school.Pass(1);
        }
        school.Pass(5);
        school.Agree();
        Assert.Contains("b2 10301 42376 0", PlayedSchool.Known());
        Assert.Equal(people, People());

        static string[] People() => [.. World.All<PlayerUnitCtrl>().Select(person => $"{person.UnitType}").Where(kind => kind != "OutPlayer").Order()];
    }

    /// <summary>The server answers only after three seconds.</summary>
    void Ask(string setOut)
    {
        school.Server.Delay = 3;
        Lua(setOut);
        school.Game.RunUntil(() => PlayedGame.UI(Wait) != null);
    }

    static void Escape() => Lua("LoginEvent.ShowExitDialog()");

    static void Lua(string code) => LuaHelper.GetLuaManager()!.Lua!.Run(code);

    void IsHome()
    {
        App.RunFrames(3);
        string[] panels = [.. new[] { "MainPanel/Main", "Activity/Main", Wait, Room, "Battle/Main", "Loading/Main" }.Where(panel => PlayedGame.UI(panel) != null)];
        Assert.Equal(["MainPanel/Main", "Activity/Main"], panels);
        var scenes = LuaHelper.GetSceneManager()!;
        Assert.Equal((GameConst.MainSceneID, E_SceneType.Main, false), (scenes.sceneID, scenes.sceneType, scenes.isInOtherSchoolScene));
        Assert.Equal(known, PlayedSchool.Known());
        Assert.All(new[] { "c6", "c7" }, uid => Assert.True(Util.GetTeamIdByCoatardUid(uid) < 1));
    }
}
