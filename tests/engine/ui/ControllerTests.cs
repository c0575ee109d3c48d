namespace Tests.UI;

public class ControllerTests : StageTest
{
    sealed class Ticker : Component
    {
        public string Log { get; private set; } = "";

        protected override void OnEnabled() => Log += "on ";

        protected override void OnDisabled() => Log += "off ";
    }

    const string Panel = """
        component 300 100
          controller kind none sure sure+close
          graph sure 10 0 20 20 alpha=0.5
            gear visible kind sure sure+close
            gear place kind sure+close=100,7
            gear alpha kind sure=1 tween=0.4 ease=linear
        """;

    [Fact]
    public void Elements_follow_the_page()
    {
        var panel = Show(Panel);
        var (kind, sure) = (panel.ControllerOf("kind")!, panel.Child("sure")!);
        Assert.False(sure.InternalVisible);

        kind.SelectedPage = "sure+close";
        Assert.Equal((true, 100, 7), (sure.InternalVisible, sure.X, sure.Y));
        kind.SelectedIndex = 7;
        Assert.Equal(2, kind.SelectedIndex);

        kind.SelectedIndex = 1;
        Assert.Equal((10, 0, 0.5f), (sure.X, sure.Y, sure.Alpha));
        Frame(0.2f);
        Assert.Equal(0.75f, sure.Alpha, 0.001f);
        Frame(0.3f);
        Assert.Equal(1, sure.Alpha);
    }

    [Fact]
    public void An_element_follows_the_component_around_it_on_all_pages()
    {
        var panel = Show("""
            component 300 100
              controller kind one more
              graph box 10 20 30 40 follow=right,height
                gear place kind more=100,7
                gear size kind more=50,60
            """);
        var (kind, box) = (panel.ControllerOf("kind")!, panel.Child("box")!);
        panel.Size += new Vector2(200, 100);
        kind.SelectedPage = "more";
        Assert.Equal((300, 7, 50, 160), (box.X, box.Y, box.Width, box.Height));
        panel.Size -= new Vector2(200, 100);
        kind.SelectedPage = "one";
        Assert.Equal((10, 20, 30, 40), (box.X, box.Y, box.Width, box.Height));
    }

    [Fact]
    public void Components_on_an_element_are_enabled_while_it_is_visible()
    {
        var view = new UIComponent();
        var inner = new UIGraph();
        view.Add(inner);
        var ticker = inner.Display!.Object.Add<Ticker>();
        Assert.Equal("on ", ticker.Log);

        view.Visible = false;
        Stage.Root.Add(view);
        view.Visible = true;
        Assert.Equal("on off on ", ticker.Log);
        view.Visible = false;
        view.Dispose();
        view.Dispose();
        Assert.Equal("on off on off ", ticker.Log);
    }

    [Fact]
    public void Setting_a_value_ends_its_tween()
    {
        var number = new UIGraph();
        number.Fade(0, 0.4f);
        Frame();
        number.Alpha = 1;
        Frame(1);
        Assert.Equal(1, number.Alpha);
    }
}
