namespace Client;

/// <summary>The bar over a building that tells how long the work on it still takes.</summary>
sealed class WorkBar(UIProgressBar bar)
{
    readonly UIText text = (UIText)bar.Child("textTime")!;
    int passed;

    /// <summary>In the server's time.</summary>
    public int CompleteTime { get; private set; }

    /// <summary>How long all of it takes.</summary>
    public int Seconds { get; private set; }

    public bool IsOver => passed >= Seconds;

    public void Start(int completeTime, int seconds)
    {
        (CompleteTime, Seconds, passed) = (completeTime, seconds, seconds + Util.GetServerTime() - completeTime);
        bar.Maximum = seconds;
    }

    /// <summary>One more second has passed; false when there is none left to show.</summary>
    public bool Step()
    {
        if (++passed > Seconds)
            return false;
        bar.Value = passed;
        text.Text = GameUtil.FormatBuildTime(Seconds - passed);
        return true;
    }

    public void Forget() => (CompleteTime, Seconds, passed) = (0, 0, 0);
}
