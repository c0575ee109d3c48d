namespace Tests.UI;

public class ListTests : StageTest
{
    readonly UIList list;
    int filled;

    public ListTests()
    {
        Packages.Add(new PackageSource("Row", new Dictionary<string, string>
        {
            ["Main.ui"] = "label 200 40\n  text title 0 0 200 40 text=\"\"\n  graph ground 0 0 200 40 colour=#000000",
        }));
        list = new UIList { Size = new Vector2(200, 200), ItemAddress = "Row/Main", Gap = 10 };
        Stage.Root.Add(list);
        list.Show(100_000, (index, item) =>
        {
            filled++;
            ((UILabel)item).Title = $"{index}";
        });
    }

    [Fact]
    public void Only_visible_items_exist()
    {
        Assert.InRange(list.Count, 4, 6);
        list.ScrollTo(50 * 70_000);
        Assert.InRange(list.Count, 4, 6);
        Assert.Equal("70000", ((UILabel)list.Item(70_000)!).Title);
        Assert.Null(list.Item(0));
        list.ScrollTo(float.MaxValue);
        Assert.Equal("99999", ((UILabel)list.Item(99_999)!).Title);
        Assert.InRange(filled, 10, 20);
    }

    [Fact]
    public void Dragging_scrolls_and_does_not_click()
    {
        var clicked = new List<int>();
        list.OnItemClick.Add(click => clicked.Add(list.IndexOf((UIElement)click.Data!)));
        Click(100, 60);
        Stage.BeginTouch(0, new Vector2(100, 150));
        for (int y = 150; y >= 50; y -= 10)
        {
            Stage.MoveTouch(0, new Vector2(100, y));
            Frame();
        }
        Stage.EndTouch(0, new Vector2(100, 50));
        Assert.Equal([1], clicked);

        float released = list.Scrolled;
        Assert.InRange(released, 80, 100);
        for (int i = 0; i < 300; i++)
            Frame();
        Assert.True(list.Scrolled > released + 10);
    }
}
