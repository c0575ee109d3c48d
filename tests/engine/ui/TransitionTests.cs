namespace Tests.UI;

public class TransitionTests : StageTest
{
    const string Panel = """
        component 300 300
          graph tip 0 0 10 10
          transition t0
            0 tip place 0,100 label=start
            0.5 label middle
            1 tip place 0,0 ease=linear label=end
        """;

    [Fact]
    public void Labels_take_values_and_hooks()
    {
        var panel = Show(Panel);
        var (transition, tip) = (panel.TransitionOf("t0")!, panel.Child("tip")!);
        string log = "";
        transition.SetValue("start", new Vector2(50, 200));
        transition.SetValue("end", new Vector2(50, 40));
        transition.SetHook("middle", () => log += "middle ");
        transition.Play(2, () => log += "done");
        Assert.Equal((50, 200), (tip.X, tip.Y));

        Frame(0.25f);
        Assert.Equal(160, tip.Y);
        Frame(0.5f);
        Assert.Equal("middle ", log);
        // one long frame ends the first pass and runs half of the second
        Frame(0.75f);
        Assert.Equal("middle middle ", log);
        Frame(5);
        Assert.Equal(("middle middle done", 40, false), (log, tip.Y, transition.IsPlaying));
    }

    [Fact]
    public void A_hook_may_stop_or_restart_its_transition()
    {
        var transition = Show(Panel).TransitionOf("t0")!;
        int calls = 0, completed = 0;
        transition.SetHook("middle", () =>
        {
            if (++calls == 1)
                transition.Play(1, () => completed++);
            else
                transition.Stop();
        });
        transition.Play(-1, () => completed++);
        for (int i = 0; i < 60; i++)
            Frame();
        Assert.Equal((2, 0, false), (calls, completed, transition.IsPlaying));
    }

    [Fact]
    public void A_transition_that_has_just_ended_can_be_played_by_another()
    {
        var panel = Show(Panel);
        var first = panel.TransitionOf("t0")!;
        var second = Show(Panel).TransitionOf("t0")!;
        first.Play();
        second.Play(1, () => first.Play(-1));
        Frame(1);
        Frame(0.25f);
        Assert.Equal(75, panel.Child("tip")!.Y);
    }

    [Fact]
    public void Timers_keep_their_count()
    {
        int calls = 0;
        Stage.Every(0.1f, 3, () => calls++);
        Frame(0.05f);
        Assert.Equal(0, calls);
        Frame(0.16f);
        Assert.Equal(2, calls);
        Frame(9);
        Assert.Equal(3, calls);
    }
}
