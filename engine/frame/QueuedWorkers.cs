namespace Engine;

/// <summary>
/// Runs work in order on the main thread, with the next frame's arrivals, so that two runs are equal. What the work brings
/// to an end arrives in the same frame.
/// </summary>
sealed class QueuedWorkers : IWorkers
{
    public void Run(Action work) => Arrivals.AddWork(work);

    public void Dispose() { }
}
