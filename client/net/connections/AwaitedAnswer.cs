namespace Client;

/// <summary>
/// Makes a run with a fixed clock wait for the server: from the moment something was sent until anything arrives. Not every
/// message has an answer, so it gives up soon. Soon is when other threads have had their turn often enough: a busy machine keeps
/// them waiting, the server's among them.
/// </summary>
sealed class AwaitedAnswer
{
    const double Longest = 0.5;
    const int MostTurns = 20;

    static readonly Action Wake = () => { };

    readonly Lock gate = new(); // the program may end while another thread is in here, and must find its count right
    double since;
    bool isAwaited, isTurnOver;
    int turns;

    public void Begin()
    {
        lock (gate)
        {
            (since, turns, isTurnOver) = (Clock.ExactReal, 0, true);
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
        if (!isAwaited || !Volatile.Read(ref isTurnOver))
            return;
        if (++turns > MostTurns && Clock.ExactReal - since > Longest)
        {
            End();
            return;
        }
        Volatile.Write(ref isTurnOver, false);
        ThreadPool.QueueUserWorkItem(static answer => Volatile.Write(ref answer.isTurnOver, true), this, preferLocal: false);
    }
}
