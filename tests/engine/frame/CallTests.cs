using System.Collections;

namespace Tests.Frame;

public class CallTests : EngineTest
{
    class Caller : Component
    {
        public readonly List<(string Name, int Frame)> Calls = [];

        [ByName]
        public void Tick() => Calls.Add(("tick", Clock.Frame));

        [ByName]
        public void Fail() => throw new InvalidOperationException("on purpose");
    }

    readonly Caller caller = new SceneObject("caller").Add<Caller>();

    [Fact]
    public void Calls_come_when_due_without_drift_and_never_in_the_running_frame()
    {
        caller.CallLater("Tick", 0);
        App.RunFrames(1);
        Assert.Equal([("tick", 1)], caller.Calls);

        caller.Calls.Clear();
        caller.CallEvery("Tick", 1, 0.25f);
        App.RunFrames(30 * 11);
        Assert.Equal(41, caller.Calls.Count);
        Assert.Equal(31, caller.Calls[0].Frame);

        caller.CallLater("Tick", 5);
        Assert.True(caller.IsCallPending("Tick"));
        caller.CancelCalls("Tick");
        caller.Calls.Clear();
        App.RunFrames(300);
        Assert.Empty(caller.Calls);
    }

    [Fact]
    public void One_long_frame_makes_up_for_all_periods()
    {
        Clock.Scale = 30;
        caller.CallEvery("Tick", 0.1f, 0.1f);
        App.RunFrames(1);
        Assert.Equal(10, caller.Calls.Count);
    }

    [Fact]
    public void Routines_wait_for_frames_seconds_operations_and_each_other_and_end_with_their_component()
    {
        var story = new List<string>();
        var operation = new Operation();
        IEnumerator Inner()
        {
            yield return new WaitSeconds(0.1f);
            story.Add($"inner {Clock.Frame}");
            throw new InvalidOperationException("on purpose");
        }
        IEnumerator Outer()
        {
            story.Add($"start {Clock.Frame}");
            yield return null;
            story.Add($"next {Clock.Frame}");
            yield return caller.StartRoutine(Inner());
            story.Add($"after inner {Clock.Frame}");
            yield return operation;
            story.Add($"result {operation.Result}");
            yield return new WaitSeconds(100);
            story.Add("never");
        }
        caller.StartRoutine(Outer());
        App.RunFrames(10);
        operation.Finish(7);
        App.RunFrames(2);
        caller.Object.DestroyNow();
        App.RunFrames(4000);
        Assert.Equal(["start 0", "next 1", "inner 4", "after inner 5", "result 7"], story);
        Assert.Single(Errors);
    }

    [Fact]
    public void Routines_run_yielded_steps_wait_for_yielded_seconds_and_refuse_the_rest()
    {
        var story = new List<string>();
        IEnumerator Part(string name, object wait)
        {
            story.Add($"{name} {Clock.Frame}");
            yield return wait;
            story.Add($"{name} goes on {Clock.Frame}");
        }
        IEnumerator Whole()
        {
            yield return Part("first", 0.2f);
            yield return Part("second", Part("within", 1));
            yield return "a text";
            story.Add("never");
        }
        var routine = caller.StartRoutine(Whole())!;
        App.RunFrames(60);
        Assert.Equal(["first 0", "first goes on 6", "second 6", "within 6", "within goes on 36", "second goes on 36"], story);
        Assert.True(routine.IsDone);
        Assert.Contains("String", Assert.Single(Errors));
    }
}
