namespace Engine;

/// <summary>Runs work that needs no objects of the main thread: reading, decoding. After its end nothing of it goes on.</summary>
public interface IWorkers : IDisposable
{
    void Run(Action work);
}
