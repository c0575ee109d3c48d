using Tests.School;

namespace Tests.Play;

/// <summary>The whole game as a player goes through it, and once more in the same process.</summary>
public sealed class TourTests : IDisposable
{
    PlayedSchool school = null!;

    public void Dispose() => school.Dispose();

    /// <summary>A leak grows with every tour. What is kept for use again only grows until there is enough of it.</summary>
    [Fact]
    public void Tours_leave_nothing_behind()
    {
        const int tours = 4, least = 3, leastLists = 20;
        school = new PlayedSchool();
        var left = new List<Remains>();
        for (int i = 0; i < tours; i++)
        {
            Tour();
            school.Pass(10);
            left.Add(Remains.Take());
        }
        var growth = left.Skip(1).Zip(left, (after, before) => after.Since(before, least, leastLists)).ToArray();
        string more = string.Join('\n', growth[^1].Where(pair => growth.All(tour => tour.ContainsKey(pair.Key))).Select(pair => pair.Value));
        Assert.True(more == "", more);
        Assert.InRange(left[^1].Bytes, 0, left[0].Bytes + 3_000_000);
        Assert.Empty(school.Game.Errors);
    }

    [Fact]
    public void Two_drawn_visits_leave_the_graphics_card_as_one_did()
    {
        school = new PlayedSchool(isDrawn: true);
        Look();
        var first = Remains.Take();
        Look();
        string more = string.Join('\n', Remains.Take().Since(first, 40, 60).Values); // what nobody has destroyed leaves the card bit by bit
        Assert.True(more == "", more);
        Assert.Empty(school.Game.Errors);

        void Look()
        {
            App.Form.Window.IsHidden = true; // each picture takes its time, and a few show everything
            school.Enter();
            school.Pass(2);
            App.Form.Window.IsHidden = false;
            App.RunFrames(5);
            App.Form.Window.IsHidden = true;
            Leave();
        }
    }

    void Tour()
    {
        school.Enter();
        school.Pass(60);
        Shop();
        Run();
        Duel();
        Visit();
        Story();
        Leave();
    }

    void Leave()
    {
        school.ClickLeave();
        school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
    }

    /// <summary>The window closes while its lamp still swings.</summary>
    void Shop()
    {
        Open("btnShop", "MainPanel/Shop");
        school.Pass(1);
        school.Click("MainPanel/Shop", "window/btnClose");
    }

    void Run()
    {
        Open("btnTeam", "BuildingMain/Team");
        school.Click("BuildingMain/Team", "window/btnRecall");
        school.Click("BuildingMain/Team", "window/btnClose");
        school.Pass(2);
        Open("btnBattle", "Battle/Choose");
        school.Click("Battle/Choose", "window/btnGo");
        // how many are at home is left to chance, and one alone loses
        See("Battle/Result");
        school.Click("Battle/Result", "window/btnBack");
        ComeHome();
    }

    void Duel()
    {
        Open("btnDuel", "Battle/Schools");
        school.Pass(1);
        school.Click("Battle/Schools", "window/btnGo");
        See("Battle/Result");
        school.Click("Battle/Result", "window/btnBack");
        ComeHome();
    }

    void Visit()
    {
        school.Visit("云栖");
        See("MainPanel/Away");
        school.Pass(5);
        school.Click("MainPanel/Away", "btnBack");
        ComeHome();
    }

    void Story()
    {
        school.Watch("习剑");
        See("Showcase/Story");
        school.Game.RunUntil(() => PlayedGame.UI("Showcase/Story") == null, 900);
        ComeHome();
    }

    void Open(string button, string panel)
    {
        school.Click("MainPanel/Main", button);
        See(panel);
    }

    void See(string panel)
    {
        for (int i = 0; i < 200 && PlayedGame.UI(panel) == null; i++)
            school.Pass(1);
        Assert.True(PlayedGame.UI(panel) != null, PlayedGame.TextOf(Stage.Current.Root));
    }

    void ComeHome()
    {
        school.Game.RunUntil(() => PlayedGame.UI("MainPanel/Main") is { Visible: true } && PlayedGame.UI("Loading/Main") == null, 900);
        school.Pass(3);
    }
}
