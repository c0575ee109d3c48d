using System.Collections.Concurrent;

namespace Engine;

/// <summary>What other threads hand over to the main thread.</summary>
static class Arrivals
{
    static readonly ConcurrentQueue<Action> Waiting = new(), Work = new();
    static readonly ManualResetEventSlim Signal = new();

    public static void Add(Action action)
    {
        Waiting.Enqueue(action);
        Signal.Set();
    }

    /// <summary>Work that another thread would do.</summary>
    public static void AddWork(Action work)
    {
        Work.Enqueue(work);
        Signal.Set();
    }

    /// <summary>Does the work that was there when it began, then handles what has arrived by then.</summary>
    public static void Run()
    {
        Signal.Reset();
        Run(Work);
        Run(Waiting);
    }

    static void Run(ConcurrentQueue<Action> queue)
    {
        for (int count = queue.Count; count > 0 && queue.TryDequeue(out var action); count--)
            Guard.Run("Something that arrived could not be handled", action);
    }

    public static void Wait(TimeSpan most) => Signal.Wait(most);

    public static void Reset()
    {
        Waiting.Clear();
        Work.Clear();
        Signal.Reset();
    }
}
