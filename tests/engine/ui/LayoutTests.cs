namespace Tests.UI;

public class LayoutTests : StageTest
{
    [Theory]
    [InlineData("size", 10, 20, 130, 90)]
    [InlineData("width", 10, 20, 130, 40)]
    [InlineData("right", 110, 20, 30, 40)]
    [InlineData("right,bottom", 110, 70, 30, 40)]
    [InlineData("centred", 60, 45, 30, 40)]
    [InlineData("width,bottom", 10, 70, 130, 40)]
    public void Element_keeps_its_relation_when_its_parent_grows(string relation, float x, float y, float width, float height)
    {
        var panel = Show($"component 200 100\n  graph box 10 20 30 40 follow={relation}");
        panel.Size += new Vector2(100, 50);
        var box = panel.Child("box")!;
        Assert.Equal((x, y, width, height), (box.X, box.Y, box.Width, box.Height));
        panel.Size -= new Vector2(100, 50);
        Assert.Equal((10, 20, 30, 40), (box.X, box.Y, box.Width, box.Height));
    }

    [Fact]
    public void Element_follows_its_sibling()
    {
        var panel = Show("""
            component 300 100
              text name 10 0 auto=both text="a"
              graph mark 60 0 10 10
                follow name right
            """);
        var (name, mark) = ((UIText)panel.Child("name")!, panel.Child("mark")!);
        float gap = mark.X - name.X - name.Width;
        name.Text = "a longer name";
        name.X = 30;
        Assert.Equal(gap, mark.X - name.X - name.Width, 0.001f);
    }

    [Theory]
    [InlineData(2668, 1500, 0, 2, 1334, 750)]
    [InlineData(1600, 750, 0, 1, 1600, 750)]
    [InlineData(1600, 750, 1, 1600 / 1334f, 1334, 750 * 1334 / 1600f)]
    [InlineData(1334, 900, 2, 1.2f, 1334 / 1.2f, 750)]
    public void Root_covers_the_screen(int pixelsX, int pixelsY, int mode, float scale, float width, float height)
    {
        Stage.Root.SetContentScale(UIRoot.DesignWidth, UIRoot.DesignHeight, mode);
        Stage.Resize(pixelsX, pixelsY);
        Assert.Equal(scale, Stage.Root.ContentScale, 0.001f);
        Assert.Equal(width, Stage.Root.Width, 0.01f);
        Assert.Equal(height, Stage.Root.Height, 0.01f);
    }

    [Fact]
    public void Points_survive_the_way_through_scaled_parents_and_back()
    {
        var panel = Show("""
            component 400 400 pivot=0.5,0.5 scale=0.5,0.5
              component inner 100 60 80 80 scale=2,3
                graph box 5 6 10 10
            """);
        panel.Position = new Vector3(70, 30, 0);
        var box = ((UIComponent)panel.Child("inner")!).Child("box")!;
        var root = box.ToRoot(new Vector2(3, 4));
        Assert.Equal(new Vector2(70 + 100 + (100 + 16) / 2f, 30 + 100 + (60 + 30) / 2f), root);
        Assert.Equal(new Vector2(3, 4), box.FromStage(root));
    }

    [Fact]
    public void Lower_order_lies_beneath_and_equal_order_keeps_its_turn()
    {
        var panel = new UIComponent();
        foreach (var (name, order) in new[] { ("a", 0), ("mask", 30), ("b", 0), ("numbers", -1), ("box", 20), ("c", 0) })
            panel.Add(new UIGraph { Name = name, Order = order });
        Assert.Equal("numbers a b c box mask", string.Join(' ', Enumerable.Range(0, panel.Count).Select(i => panel.At(i).Name)));
    }
}
