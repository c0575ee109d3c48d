namespace Tests;

/// <summary>An engine without drawing for each test; nothing of it is left afterwards.</summary>
public abstract class EngineTest : IDisposable
{
    /// <param name="packaged">Content that comes with the program; without it there is none.</param>
    protected EngineTest(string? packaged = null)
    {
        App.Stop(); // a test that has failed in its constructor leaves its engine running
        App.Start(new EngineOptions { Form = RunForm.Headless, Packaged = packaged ?? Path.Combine(Path.GetTempPath(), "no-content") });
        EngineLog.Received += Hear;
    }

    /// <summary>Errors and failures of the log.</summary>
    protected List<string> Errors { get; } = [];

    public virtual void Dispose()
    {
        App.Stop();
        GC.SuppressFinalize(this);
    }

    void Hear(LogEntry entry)
    {
        if (entry.Kind is LogKind.Error or LogKind.Exception)
            Errors.Add(entry.Text);
    }
}
