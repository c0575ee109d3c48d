namespace Client;

/// <summary>
/// Makes a run with a fixed clock wait for the server: from the moment something was sent until anything arrives. Not every
/// message has an answer, so it gives up soon.
/// </summary>
sealed class AwaitedAnswer
{
    const double Longest = 0.5;

    static readonly Action Wake = () => { };

    readonly Lock gate = new(); // the program may end while another thread is in here, and must find its count right
    double since;
    bool isAwaited;

    public void Begin()
    {
        lock (gate)
        {
            since = Clock.ExactReal;
            if (!isAwaited)
                App.BeginOutside();
            isAwaited = true;
        }
    }

    public void End()
    {
        lock (gate)
        {
            if (isAwaited)
                App.EndOutside();
            isAwaited = false;
        }
    }

    /// <summary>Something has come from the server: whoever waits for it looks now.</summary>
    public void Arrive()
    {
        bool isWaitedFor = App.WaitingOutside > 0;
        End();
        if (isWaitedFor)
            App.Post(Wake);
    }

    public void Step()
    {
        if (Clock.ExactReal - since > Longest)
            End();
    }
}
