namespace Engine;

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
