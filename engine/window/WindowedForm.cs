namespace Engine.Windowed;

/// <summary>A window for players, or the same in memory, which needs no display and can be repeated exactly.</summary>
static class WindowedForm
{
    public static Form Make(EngineOptions options)
    {
        KeepMemory();
        var window = new SdlWindow(options.Width, options.Height, offscreen: options.Form == RunForm.Offscreen);
        try
        {
            var painter = new GlPainter(window);
            return options.IsRepeatable
                ? new Form(window, painter, new Headless.HeadlessSpeaker(), new FixedTicker(), new QueuedWorkers())
                : new Form(window, painter, new SdlSpeaker(), new RealTicker(), new ThreadWorkers());
        }
        catch
        {
            window.Dispose();
            throw;
        }
    }

    /// <summary>
    /// A processor that draws takes and frees large blocks of memory in each frame. The C library would give them back to the
    /// system each time, which more than doubles the time of a frame.
    /// </summary>
    static void KeepMemory()
    {
        const int trimThreshold = -1, mapThreshold = -3, most = 2_000_000_000;
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = SetAllocator(trimThreshold, most);
            _ = SetAllocator(mapThreshold, most);
        }
        catch (EntryPointNotFoundException)
        {
            // another C library, without this habit
        }
    }

    [System.Runtime.InteropServices.DllImport("libc", EntryPoint = "mallopt")]
    static extern int SetAllocator(int setting, int value);
}
