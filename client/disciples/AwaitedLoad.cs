namespace Client;

/// <summary>The model or tree that somebody waits for. Only what was asked for last counts: meanwhile he may have begun something else.</summary>
sealed class AwaitedLoad
{
    int number;

    public bool IsUnderWay { get; private set; }

    /// <returns>What <see cref="End"/> knows it by.</returns>
    public int Begin()
    {
        IsUnderWay = true;
        return ++number;
    }

    /// <summary>It has come. Whether he still waits for it.</summary>
    public bool End(int load)
    {
        if (load != number || !IsUnderWay)
            return false;
        IsUnderWay = false;
        return true;
    }

    public void Drop()
    {
        number++;
        IsUnderWay = false;
    }
}
