namespace Engine.Windowed;

sealed class ThreadWorkers : IWorkers
{
    public void Run(Action work) =>
        ThreadPool.UnsafeQueueUserWorkItem(static work => Guard.Run("Work in the background failed", work), work, preferLocal: false);
}
