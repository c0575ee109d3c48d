using Engine.Headless;
using Tests.School;

namespace Tests.Play;

/// <summary>The whole game as a player goes through it, and once more in the same process.</summary>
public sealed class TourTests : IDisposable
{
    PlayedSchool school = new();

    public void Dispose() => school.Dispose();

    [Fact]
    public void A_second_tour_leaves_nothing_behind()
    {
        Tour();
        var first = Remains.Take();
        Tour();
        var second = Remains.Take();
        Compare(first, second, 8);
        Assert.InRange(second.Bytes, 0, first.Bytes + 3_000_000);
        Assert.Empty(school.Game.Errors);
    }

    /// <summary>Short ones, as each picture takes its time.</summary>
    [Fact]
    public void Two_drawn_visits_leave_the_graphics_card_as_one_did()
    {
        school.Dispose();
        school = new PlayedSchool(isDrawn: true);
        Look();
        var first = Remains.Take();
        Look();
        Compare(first, Remains.Take(), 40); // what nobody has destroyed leaves the card bit by bit
        Assert.Empty(school.Game.Errors);

        void Look()
        {
            school.Enter();
            school.Pass(2);
            Leave();
        }
    }

    static void Compare(Remains first, Remains second, int least)
    {
        string more = string.Join('\n', second.Since(first, least, 60));
        Assert.True(more == "", more);
    }

    void Tour()
    {
        school.Enter();
        school.Pass(60);
        Run();
        Duel();
        Visit();
        Story();
        Leave();
    }

    void Leave()
    {
        school.Click("MainPanel/Main", "btnQuit");
        school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
    }

    void Run()
    {
        Open("btnTeam", "BuildingMain/Team");
        school.Click("BuildingMain/Team", "window/btnRecall");
        school.Click("BuildingMain/Team", "window/btnClose");
        school.Pass(2);
        Open("btnBattle", "Battle/Choose");
        school.Click("Battle/Choose", "window/btnGo");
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
        Show("拜访云栖");
        See("Showcase/Room");
        school.Pass(5);
        school.Click("Showcase/Room", "btnBack");
        ComeHome();
    }

    void Story()
    {
        Show("习剑");
        See("Showcase/Story");
        school.Game.RunUntil(() => PlayedGame.UI("Showcase/Story") == null, 900);
        ComeHome();
    }

    void Open(string button, string panel)
    {
        school.Click("MainPanel/Main", button);
        See(panel);
    }

    void Show(string entry)
    {
        Open("btnShow", "Showcase/Main");
        var list = (UIList)((UIComponent)((UIComponent)PlayedGame.UI("Showcase/Main")!).Child("window")!).Child("list")!;
        var middle = list.ToRoot(list.Size / 2) * Stage.Current.Root.ContentScale;
        UIButton? item = null;
        school.Game.RunUntil(() =>
        {
            item = Enumerable.Range(0, list.ItemCount).Select(list.Item).OfType<UIButton>().FirstOrDefault(item => item.Title == entry);
            if (item?.Y < list.Height - item?.Height)
                return true;
            ((HeadlessWindow)App.Form.Window).Add(new WindowEvent(WindowEventKind.Wheel, middle, -1));
            return false;
        });
        school.Click(item!);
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
