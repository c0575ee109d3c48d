namespace Client;

/// <summary>
/// Makes a run with a fixed clock wait for the server: from the moment something was sent until anything arrives. Not every
/// message has an answer, so it gives up soon. Soon is when other threads have had their turn often enough: a busy machine keeps
/// them waiting, the server's among them.
/// </summary>
sealed class AwaitedAnswer
{
    const int MostTurns = 100;

    static readonly TimeSpan Turn = TimeSpan.FromMilliseconds(25);
    static readonly Action Wake = () => { };

    readonly Lock gate = new(); // the program may end while another thread is in here, and must find its count right
    volatile int question;
    bool isAwaited, isTurnOver;
    int turns;

    /// <summary>What was asked last. Whoever brings an answer looks before he hands it over: the main thread may ask again at once.</summary>
    public int Question => question;

    public void Begin()
    {
        lock (gate)
        {
            question++;
            (turns, isTurnOver) = (0, true);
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

    /// <summary>Something has come from the server: whoever waits for it looks now. What was asked since is still awaited.</summary>
    public void Arrive(int answered)
    {
        bool isWaitedFor = App.WaitingOutside > 0;
        lock (gate)
        {
            if (answered == question)
                End();
        }
        if (isWaitedFor)
            App.Post(Wake);
    }

    public void Step()
    {
        if (!isAwaited || !Volatile.Read(ref isTurnOver))
            return;
        if (++turns > MostTurns)
        {
            End();
            return;
        }
        Volatile.Write(ref isTurnOver, false);
        Task.Delay(Turn).ContinueWith(static (_, answer) => Volatile.Write(ref ((AwaitedAnswer)answer!).isTurnOver, true), this, TaskScheduler.Default);
    }
}
