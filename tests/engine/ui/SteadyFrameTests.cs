namespace Tests.UI;

public class SteadyFrameTests : StageTest
{
    [Fact]
    public void A_frame_without_events_allocates_nothing()
    {
        AddContent();
        foreach (string package in new[] { "UpdatePanel", "MainPanel", "Login", "BoxTip" })
            Stage.Root.Add(UIPackage.Create(package, "Main")!);
        ((UIComponent)Stage.Root.At(0)).TransitionOf("t0")!.Play(-1);
        Stage.BeginTouch(0, new Vector2(700, 310));
        for (int i = 0; i < 100; i++)
            Frame();

        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++)
            Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.True(Stage.Quads.Quads.Length > 200);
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
}
