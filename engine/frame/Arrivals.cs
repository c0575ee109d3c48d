using System.Collections.Concurrent;

namespace Engine;

/// <summary>What other threads hand over to the main thread.</summary>
static class Arrivals
{
    static readonly ConcurrentQueue<Action> Waiting = new();
    static readonly ManualResetEventSlim Signal = new();

    public static void Add(Action action)
    {
        Waiting.Enqueue(action);
        Signal.Set();
    }

    /// <summary>Handles what was there when it began, and what that brings to an end at once.</summary>
    public static void Run()
    {
        Signal.Reset();
        for (int count = Waiting.Count; count > 0 && Waiting.TryDequeue(out var action); count--)
            Guard.Run("Something that arrived could not be handled", action);
    }

    public static void Wait(TimeSpan most) => Signal.Wait(most);

    public static void Reset()
    {
        Waiting.Clear();
        Signal.Reset();
    }
}
