namespace Engine;

/// <summary>Runs work in order on the main thread, with the next frame's arrivals, so that two runs are equal.</summary>
sealed class QueuedWorkers : IWorkers
{
    public void Run(Action work) => App.Post(work);
}
