using Engine.Headless;

namespace Tests;

/// <summary>The picture book as a player leafs through it, in its own scene.</summary>
public sealed class BookTests : IDisposable
{
    readonly PlayedGame game = new();
    readonly Book book;

    public BookTests()
    {
        game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        Press("Login/Main", "btnBook");
        game.RunUntil(() => World.First<Book>() != null);
        App.RunFrames(60);
        book = World.First<Book>()!;
    }

    static string Number => Util.FindChild(World.First<Book>()!.RightNext.Transform, "txtPage", true)!.Object.Get<CanvasText>()!.Text;

    public void Dispose()
    {
        Assert.Empty(game.Errors);
        game.Dispose();
    }

    [Fact]
    public void Pages_turn_one_by_one_and_after_the_last_the_login_is_back()
    {
        foreach (string expected in new[] { "2/4", "3/4", "4/4" })
        {
            Click(776, 62);
            Click(776, 62); // one at a time
            App.RunFrames(90);
            Assert.Equal(expected, Number);
        }
        book.FlipLeftPage();
        App.RunFrames(90);
        Assert.Equal("3/4", Number);
        book.FlipRightPage();
        App.RunFrames(90);
        Assert.Null(PlayedGame.UI("Login/Main"));
        Click(776, 62);
        App.RunFrames(30);
        Assert.NotNull(PlayedGame.UI("Login/Main"));
        Assert.Null(World.First<Book>());
    }

    [Theory]
    [InlineData(700, true)]
    [InlineData(-700, false)]
    public void A_page_in_the_hand_falls_to_the_nearer_side(float to, bool isBack)
    {
        var window = (HeadlessWindow)App.Form.Window;
        Do(WindowEventKind.PointerMove, Pixel(800, 20));
        Do(WindowEventKind.PointerDown, Pixel(800, 20));
        Do(WindowEventKind.PointerMove, Pixel(to, 60));
        App.RunFrames(40);
        float folded = book.TurnPageClip.Transform.Position.X;
        Do(WindowEventKind.PointerUp, Pixel(to, 60));
        App.RunFrames(20);
        Assert.Equal(isBack, book.TurnPageClip.Transform.Position.X > folded);
        Assert.False(book.Left.Object.Active);
        Assert.Equal("2/4", Number);

        void Do(WindowEventKind kind, Vector2 pixel)
        {
            window.Add(new WindowEvent(kind, pixel, 1));
            App.RunFrames(1);
        }
    }

    [Fact]
    public void The_corner_goes_as_far_as_the_paper_reaches()
    {
        float width = book.EndBottomRight.X, bottom = book.EndBottomRight.Y;
        // within reach; too far to the side; too far down from the top of the spine
        Assert.Equal(new Vector3(300, 0, 0), book.Calc_C_Position(new Vector3(300, 0, 0)));
        Assert.Equal(width, Vector3.Distance(book.Calc_C_Position(new Vector3(3000, bottom, 0)), new Vector3(0, bottom, 0)), 1);
        Assert.True(Vector3.Distance(book.Calc_C_Position(new Vector3(500, -900, 0)), new Vector3(0, -bottom, 0)) <= new Vector2(width, 2 * bottom).Length() + 0.1f);
        // a fold that would cross the spine ends there
        Assert.Equal(0, Book.normalizeT1X(-5, new Vector3(10, 0, 0), Vector3.Zero));
        Assert.Equal(5, Book.normalizeT1X(5, new Vector3(10, 0, 0), Vector3.Zero));
    }

    /// <summary>From a place on the right page, counted from its bottom left.</summary>
    static Vector2 Pixel(float x, float y)
    {
        var place = World.First<Book>()!.BookPanel.Transform.ToWorld(new Vector3(x, y - 280, 0));
        return new Vector2(place.X, App.Form.Window.Height - place.Y);
    }

    static void Click(float x, float y)
    {
        var window = (HeadlessWindow)App.Form.Window;
        foreach (var kind in new[] { WindowEventKind.PointerMove, WindowEventKind.PointerDown, WindowEventKind.PointerUp })
        {
            window.Add(new WindowEvent(kind, Pixel(x, y), 1));
            App.RunFrames(1);
        }
    }

    static void Press(string panel, string name) =>
        ((UIComponent)PlayedGame.UI(panel)!).Child(name)!.OnClick.Call(new UIEvent(null));
}
