using System.Collections.Concurrent;

namespace Engine;

// What is answered later, and the queue on which answers come back to the main thread.

/// <summary>
/// Something asked for now and answered later, exactly once: on the main thread, when a frame's arrivals are handled, with
/// nothing and a text on any failure. Whoever makes one must call <see cref="Finish"/> or <see cref="Fail"/> on every way out.
/// </summary>
public class Operation
{
    Action<Operation>? completed;
    int finished;

    public bool IsDone { get; private set; }

    /// <summary>The result is decided, though perhaps not told yet.</summary>
    internal bool HasEnded => Volatile.Read(ref finished) != 0;

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; set; }

    public object? Result { get; private set; }
    public string? Error { get; private set; }

    /// <summary>A handler added after the end is called when the next frame's arrivals are handled.</summary>
    public event Action<Operation>? Completed
    {
        add
        {
            if (IsDone && value != null)
                App.Post(() => value(this));
            else
                completed += value;
        }
        remove => completed -= value;
    }

    /// <summary>An operation whose result is there at once.</summary>
    public static Operation Done(object? result, string? error = null) =>
        new() { IsDone = true, Progress = 1, Result = result, Error = error, finished = 1 };

    /// <summary>Hands over the result, from any thread. Only the first end counts.</summary>
    public void Finish(object? result) => End(() => Complete(result, null));

    /// <summary>The last step towards the result needs the main thread and runs there just before the completion.</summary>
    public void FinishWith(Func<object?> lastStep) => End(() =>
    {
        try
        {
            Complete(lastStep(), null);
        }
        catch (Exception error) when (!IsDone)
        {
            EngineLog.Failure("The last step of an operation failed", error);
            Complete(null, error.Message);
        }
    });

    public void Fail(string error) => End(() => Complete(null, error));

    void End(Action complete)
    {
        if (Interlocked.Exchange(ref finished, 1) == 0)
            App.Post(complete);
    }

    void Complete(object? result, string? error)
    {
        (IsDone, Progress, Result, Error) = (true, 1, result, error);
        var handlers = completed;
        completed = null;
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Guard.Run("A completion failed", handler, this);
    }
}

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
