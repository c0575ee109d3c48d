namespace Engine;

/// <summary>Runs work that needs no objects of the main thread: reading, decoding. After its end nothing of it goes on.</summary>
public interface IWorkers : IDisposable
{
    void Run(Action work);
}

/// <summary>
/// Runs work in order on the main thread, with the next frame's arrivals, so that two runs are equal. What the work brings
/// to an end arrives in the same frame.
/// </summary>
sealed class QueuedWorkers : IWorkers
{
    public void Run(Action work) => Arrivals.AddWork(work);

    public void Dispose() { }
}
