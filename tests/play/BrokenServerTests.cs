using Practice;
using Tests.School;

namespace Tests.Play;

/// <summary>The server dies, wherever the player is: for a moment, and then for long.</summary>
public sealed class BrokenServerTests : IDisposable
{
    readonly PlayedSchool school = new();
    PracticeServer? next;

    public void Dispose()
    {
        school.Dispose();
        next?.Dispose();
    }

    [Theory]
    [InlineData("login")]
    [InlineData("loading")]
    [InlineData("way into a dungeon")]
    [InlineData("fight")]
    [InlineData("duel")]
    [InlineData("visit")]
    [InlineData("editor")]
    [InlineData("order")]
    public void The_player_is_told_and_goes_on(string stage)
    {
        Go(stage);
        school.Server.Dispose();
        if (stage != "login")
        {
            See("正在重新连接");
            school.Game.RunUntil(() => PlayedGame.UI("Tip/Wait") != null);
            StartServer();
            school.Game.RunUntil(() => PlayedGame.UI("Tip/Wait") == null, 900);
            ComeHome();
            next!.Dispose();
            See("正在重新连接");
        }
        // each of twenty tries may take long
        string[] reasons = ["与服务器的连接已断开", "服务器没有应答", "无法连接服务器"];
        school.Game.RunUntil(() => PlayedGame.UI("Tip/Wait") == null && PlayedGame.UI("Login/Main") is { } login
            && reasons.Any(PlayedGame.TextOf(login).Contains), 12000);
        StartServer();
        school.Enter();
        Assert.Equal(13, PlayedSchool.Known().Length);
        school.Game.Errors.RemoveAll(error => error.Contains("OnWrite")); // what was sent to the dead server
        Assert.Empty(school.Game.Errors);
    }

    [Fact]
    public void A_slow_server_lets_the_player_in_all_the_same()
    {
        school.Server.Delay = 7;
        Go("login");
        int seconds = 0;
        while (PlayedGame.UI("MainPanel/Main") == null && ++seconds < 90)
            school.Pass(1);
        Assert.InRange(seconds, 20, 60);
        Assert.Empty(school.Game.Errors);
    }

    void See(string text) => school.Game.RunUntil(() => PlayedGame.TextOf(Stage.Current.Root).Contains(text), 900);

    /// <summary>At the place of the dead one, with a world that begins anew.</summary>
    void StartServer() => next = new PracticeServer(new PracticeOptions
    {
        HasOwnClock = true, StartTime = 1_800_000_100, LoginPort = school.Server.PortOf(ServerRole.Login),
    });

    /// <summary>By the buttons that are there.</summary>
    void ComeHome() => school.Game.RunUntil(() =>
    {
        if (PlayedGame.UI("Loading/Main") != null || PlayedGame.UI("Tip/Wait") != null)
            return false;
        var ways = new[] { ("Battle/Result", "window/btnBack"), ("Battle/Main", "btnLeave"), ("MainPanel/Away", "btnBack"), ("BuildingMain/Editor", "bar/btnLeave") };
        if (ways.FirstOrDefault(way => PlayedGame.UI(way.Item1) != null) is ({ } panel, { } button))
        {
            school.Click(panel, button);
            return false;
        }
        return PlayedGame.UI("MainPanel/Main") is { Visible: true };
    }, 6000);

    static void Do(string script) => LuaHelper.GetLuaManager()!.Lua!.Run(script);

    void Go(string stage)
    {
        if (stage is "login" or "loading")
        {
            var panel = (UIComponent)PlayedGame.UI("Login/Main")!;
            ((UITextInput)panel.Child("inputAccount")!).Text = "player";
            ((UITextInput)panel.Child("inputPassword")!).Text = "player";
            school.Click("Login/Main", "btnEnter");
            if (stage == "loading")
                school.Game.RunUntil(() => PlayedGame.UI("Loading/Main") != null);
            return;
        }
        school.Enter();
        school.Pass(2);
        switch (stage)
        {
            case "way into a dungeon" or "fight":
                school.SetOut();
                if (stage == "fight")
                    school.Pass(12);
                break;
            case "duel":
                school.Click("MainPanel/Main", "btnDuel");
                school.Pass(1);
                school.Click("Battle/Schools", "window/btnGo");
                school.Pass(8);
                break;
            case "visit":
                school.Visit("云栖");
                school.Pass(5);
                break;
            case "editor":
                school.TakeUp("b2");
                break;
            case "order":
                Do("Shop.Order(1001)");
                break;
        }
    }
}
