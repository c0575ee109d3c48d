namespace Tests.UI;

public class TouchTests : StageTest
{
    [Fact]
    public void The_topmost_element_takes_the_click_and_hands_it_outwards()
    {
        var panel = Show("""
            component 400 300
              button below 0 0 200 100
                graph ground 0 0 200 100 colour=#ffffff
              component window 100 0 50 100 clipped=yes
                button inside 0 0 100 100
                  graph ground 0 0 100 100 colour=#ffffff
              graph label 0 0 20 20 colour=#ffffff touchable=no
            """);
        var clicks = new List<string>();
        var window = (UIComponent)panel.Child("window")!;
        foreach (var element in new[] { panel, window, panel.Child("below")!, window.Child("inside")! })
            element.OnClick.Add(click => clicks.Add(element.Name));

        Click(10, 10);
        Click(120, 10);
        Click(170, 10); // the inner button reaches here, but its window cuts it off
        Click(300, 200);
        Assert.Equal(["below", "Main", "inside", "window", "Main", "below", "Main"], clicks);
    }

    [Theory]
    [InlineData("component 1334 750", false)]
    [InlineData("component 1334 750 opaque=yes", true)]
    [InlineData("component 1334 750 opaque=yes touchable=no", false)]
    [InlineData("component 1334 750\n  graph a 0 0 90 90 colour=#ffffff", true)]
    [InlineData("component 1334 750\n  graph a 0 0 90 90 colour=#ffffff visible=no", false)]
    [InlineData("component 1334 750\n  graph a 0 0 90 90", false)]
    [InlineData("component 1334 750\n  text a 0 0 90 90", false)]
    public void Only_what_is_drawn_or_opaque_hides_the_scene(string panel, bool expected)
    {
        Show(panel);
        Stage.BeginTouch(0, new Vector2(50, 50));
        Assert.Equal(expected, Stage.IsTouchOnUI);
    }

    [Fact]
    public void A_click_that_closes_its_panel_still_counts_as_on_the_interface()
    {
        var panel = Show("component 100 100 opaque=yes");
        panel.OnClick.Add(panel.Dispose);
        Click(50, 50);
        Assert.True(panel.IsDisposed && Stage.IsTouchOnUI);
        Stage.BeginFrame();
        Assert.False(Stage.IsTouchOnUI);
    }

    [Fact]
    public void A_button_shows_how_it_is_touched_and_clicks_only_when_released_on_it()
    {
        AddContent();
        var button = (UIButton)Packages.Create("Skin", "ButtonRed")!;
        Stage.Root.Add(button);
        int clicks = 0;
        button.OnClick.Add(() => clicks++);
        var look = button.ControllerOf("button")!;

        Stage.MoveTouch(0, new Vector2(50, 20), hovers: true);
        Assert.Equal("over", look.SelectedPage);
        Stage.BeginTouch(0, new Vector2(50, 20));
        Assert.Equal("down", look.SelectedPage);
        Stage.MoveTouch(0, new Vector2(500, 500), hovers: true);
        Stage.EndTouch(0, new Vector2(500, 500));
        Assert.Equal((0, "up"), (clicks, look.SelectedPage));
        Stage.BeginTouch(0, new Vector2(100, 30)); // on its title
        Stage.EndTouch(0, new Vector2(7, 30)); // beside it
        button.FireClick(true);
        button.Greyed = true;
        Assert.Equal((2, "disabled"), (clicks, look.SelectedPage));
    }
}
