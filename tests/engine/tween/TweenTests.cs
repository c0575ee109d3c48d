namespace Tests;

public class TweenTests : EngineTest
{
    readonly List<float> values = [];
    float value;

    Tween Start(float from, float to, float seconds)
    {
        value = from;
        return Tween.Float(() => value, now => values.Add(value = now), to, seconds);
    }

    [Fact]
    public void It_starts_after_its_delay_from_the_value_it_finds_then()
    {
        int completed = 0;
        var tween = Start(0, 10, 0.2f);
        (tween.Ease, tween.Delay, tween.Completed) = (Ease.Linear, 0.1f, () => completed++);
        App.RunFrames(2);
        value = 4;
        App.RunFrames(4);
        Assert.Equal(4 + 6 * 0.5f, value, 0.01f);
        App.RunFrames(10);
        Assert.Equal((10, 1, false), (value, completed, tween.IsPlaying));
    }

    /// <summary>A linear tween from 0 to 3 in three frames, seen in each frame.</summary>
    [Theory]
    [InlineData(1, false, "1 2 3")]
    [InlineData(2, false, "1 2 0 1 2 3")]
    [InlineData(2, true, "1 2 3 2 1 0")]
    [InlineData(3, true, "1 2 3 2 1 0 1 2 3")]
    public void Loops_run_afresh_or_back(int loops, bool back, string expected)
    {
        var tween = Start(0, 3, 0.1f);
        (tween.Ease, tween.Loops, tween.BackAndForth) = (Ease.Linear, loops, back);
        App.RunFrames(20);
        Assert.Equal(expected, string.Join(' ', values.Select(value => MathF.Round(value, 2))));
    }

    [Fact]
    public void End_changes_on_the_way_and_keeps_start_and_duration()
    {
        var tween = Start(0, 10, 0.2f);
        tween.Ease = Ease.Linear;
        App.RunFrames(3);
        tween.End = new Vector3(20, 0, 0);
        App.RunFrames(1);
        Assert.Equal(20 * 4 / 6f, value, 0.01f);
    }

    [Fact]
    public void Pause_and_scale_hold_it_and_kill_ends_it_without_completion()
    {
        int completed = 0;
        var owner = new object();
        var tween = Start(0, 1, 0.1f);
        (tween.Target, tween.Completed) = (owner, () => completed++);
        tween.Pause();
        App.RunFrames(5);
        tween.Play();
        Clock.Scale = 0;
        App.RunFrames(5);
        Assert.Equal(0, value);
        Clock.Scale = 1;
        Tween.KillAll(owner);
        tween.Play();
        App.RunFrames(5);
        Assert.Equal((0, 0, false), (value, completed, tween.IsPlaying));
    }

    [Fact]
    public void A_tween_without_length_completes_in_a_frame_and_a_failing_one_goes_on()
    {
        int completed = 0;
        Start(0, 5, 0).Completed = () => completed++;
        var failing = Tween.Vector2(() => default, _ => throw new InvalidOperationException("no"), Vector2.One, 0.1f);
        failing.Completed = () => completed++;
        Assert.Equal((0, 0), (value, completed));
        App.RunFrames(1);
        Assert.Equal((5, 1), (value, completed));
        App.RunFrames(5);
        Assert.Equal((2, 3), (completed, Errors.Count));
    }
}
