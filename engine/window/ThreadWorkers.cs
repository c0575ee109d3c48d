namespace Engine.Windowed;

/// <summary>Half of the processor's cores at most: the other half has to draw, and a frame waits for its slowest part.</summary>
sealed class ThreadWorkers : IWorkers
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);
    static readonly int Most = Math.Max(Environment.ProcessorCount / 2, 1);

    readonly Queue<Action> waiting = [];
    int running;

    public void Run(Action work)
    {
        lock (waiting)
        {
            waiting.Enqueue(work);
            if (running == Most)
                return;
            running++;
        }
        ThreadPool.UnsafeQueueUserWorkItem(static workers => workers.RunWaiting(), this, preferLocal: false);
    }

    /// <summary>What has begun is awaited, or it would reach into the next run of the engine.</summary>
    public void Dispose()
    {
        lock (waiting)
        {
            waiting.Clear();
            while (running > 0 && Monitor.Wait(waiting, Patience))
            {
            }
        }
    }

    void RunWaiting()
    {
        while (true)
        {
            Action? work;
            lock (waiting)
            {
                if (!waiting.TryDequeue(out work))
                {
                    running--;
                    Monitor.PulseAll(waiting);
                    return;
                }
            }
            Guard.Run("Work in the background failed", work);
        }
    }
}
