using System.Diagnostics;
using static SDL.SDL3;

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

/// <summary>
/// Keeps an absolute time for the next frame, so that small delays don't add up. After a stall it starts afresh, without a
/// burst of frames.
/// </summary>
sealed class RealTicker : ITicker
{
    long last = Stopwatch.GetTimestamp(), next;

    public bool IsFixed => false;

    public double Next(int frameRate)
    {
        long length = Stopwatch.Frequency / Math.Max(1, frameRate), now = Stopwatch.GetTimestamp();
        next += length;
        if (now > next + length || next > now + length)
            next = now;
        if (next > now)
            SDL_DelayPrecise((ulong)((next - now) * 1_000_000_000.0 / Stopwatch.Frequency));
        now = Stopwatch.GetTimestamp();
        double seconds = (double)(now - last) / Stopwatch.Frequency;
        last = now;
        return seconds;
    }
}

/// <summary>Half of the processor's cores at most: the other half has to draw, and a frame waits for its slowest part.</summary>
sealed class ThreadWorkers : IWorkers
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);
    static readonly int Most = Math.Max(Environment.ProcessorCount / 2, 1);

    readonly Queue<Action> waiting = [];
    int running;

    public void Run(Action work)
    {
        lock (waiting)
        {
            waiting.Enqueue(work);
            if (running == Most)
                return;
            running++;
        }
        ThreadPool.UnsafeQueueUserWorkItem(static workers => workers.RunWaiting(), this, preferLocal: false);
    }

    /// <summary>What has begun is awaited, or it would reach into the next run of the engine.</summary>
    public void Dispose()
    {
        lock (waiting)
        {
            waiting.Clear();
            while (running > 0 && Monitor.Wait(waiting, Patience))
            {
            }
        }
    }

    void RunWaiting()
    {
        while (true)
        {
            Action? work;
            lock (waiting)
            {
                if (!waiting.TryDequeue(out work))
                {
                    running--;
                    Monitor.PulseAll(waiting);
                    return;
                }
            }
            Guard.Run("Work in the background failed", work);
        }
    }
}
