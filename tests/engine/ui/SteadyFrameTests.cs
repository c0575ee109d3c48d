namespace Tests.UI;

public class SteadyFrameTests : StageTest
{
    [Fact]
    public void A_frame_without_events_allocates_nothing()
    {
        AddContent();
        foreach (string package in new[] { "UpdatePanel", "MainPanel", "Login", "BoxTip" })
            Stage.Root.Add(Packages.Create(package, "Main")!);
        ((UIComponent)Stage.Root.At(0)).TransitionOf("t0")!.Play(-1);
        Stage.BeginTouch(0, new Vector2(700, 310));
        for (int i = 0; i < 100; i++)
            Frame();

        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++)
            Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.True(Stage.Quads.Quads.Length > 50);
        Assert.InRange(Stage.Quads.Runs.Length, 1, 8);
    }

    [Fact]
    public void Nothing_is_drawn_outside_nested_windows()
    {
        Show("""
            component 100 100 clipped=yes
              component inner 50 50 100 100 clipped=yes
                graph a -20 -20 500 500 colour=#ffffff
              graph b 120 0 50 50 colour=#ffffff
            """);
        Frame();
        Assert.Equal([new Rect(50, 50, 50, 50)], Stage.Quads.Quads.ToArray().Select(quad => quad.Place));
    }

    [Theory]
    [InlineData("colour=#ffffff", 2, true)]
    [InlineData("colour=#ffffff,#ffffff80", 3, false)]
    [InlineData("colour=#ffffff alpha=0.5", 3, false)]
    [InlineData("colour=#ffffff scale=0.9,1", 3, false)]
    public void What_a_solid_ground_hides_is_not_drawn(string ground, int drawn, bool covers)
    {
        Show($"component 1334 750\n  graph a 0 0 50 50 colour=#ffffff\n  graph b 0 0 1334 750 {ground}\n  graph c 0 0 50 50 colour=#ffffff");
        Frame();
        Assert.Equal((drawn, covers), (Stage.Quads.Quads.Length, Stage.Quads.CoversScreen));
    }
}
