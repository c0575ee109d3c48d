namespace Engine;

/// <summary>Runs work that needs no objects of the main thread: reading, decoding.</summary>
public interface IWorkers
{
    void Run(Action work);
}
