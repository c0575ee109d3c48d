namespace Engine;

/// <summary>Says when the next frame begins.</summary>
public interface ITicker
{
    /// <summary>Whether every frame counts for exactly 1/30 s, so that runs can be repeated.</summary>
    bool IsFixed { get; }

    /// <summary>Waits for the next frame and gives the seconds since the last one.</summary>
    double Next(int frameRate);
}

/// <summary>
/// Every frame counts for exactly 1/30 s and comes as soon as the last one is done. Only an answer from outside is waited
/// for: until something arrives, or 1/30 s of real time.
/// </summary>
sealed class FixedTicker : ITicker
{
    const double Length = 1 / 30.0;

    public bool IsFixed => true;

    public double Next(int frameRate)
    {
        if (App.WaitingOutside > 0)
            App.WaitForArrival(TimeSpan.FromSeconds(Length));
        return Length;
    }
}
