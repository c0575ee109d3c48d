namespace Client;

/// <summary>
/// The loads of one kind, which go one by one. Whoever starts a load begins it here and ends it on every way out. Loads that were
/// given up change nothing when they end late.
/// </summary>
public sealed class LoadLane
{
    int open, round;

    /// <summary>The next load may begin.</summary>
    public bool IsFree => open == 0;

    public Load Begin()
    {
        open++;
        return new Load(this, round);
    }

    public void GiveUp()
    {
        open = 0;
        round++;
    }

    public sealed class Load(LoadLane lane, int round)
    {
        bool hasEnded;

        /// <summary>Only the first end counts.</summary>
        public void End()
        {
            if (hasEnded)
                return;
            hasEnded = true;
            if (round == lane.round)
                lane.open--;
        }
    }
}
