namespace Engine.Headless;

/// <summary>Everything but pictures and sound: state is kept, time is counted in frames.</summary>
static class HeadlessForm
{
    public static Form Make(EngineOptions options) => new(
        new HeadlessWindow(options.Width, options.Height), new HeadlessPainter(), new HeadlessSpeaker(), new FixedTicker(), new QueuedWorkers());
}
