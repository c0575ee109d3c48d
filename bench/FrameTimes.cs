using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Bench;

/// <summary>What the game's frames cost.</summary>
sealed class FrameTimes
{
    const int ThisProcess = 2, ThisThread = 3;

    readonly double[] sorted;
    readonly double[] phases = new double[Enum.GetValues<Phase>().Length];

    double mainThread, allThreads;

    FrameTimes(int frames) => sorted = new double[frames];

    public double Median => Share(0.5);

    /// <summary>The most that a frame allocated, how many allocated anything, and how many did so beyond what scripts asked for.</summary>
    public long MostBytes { get; private set; }
    public int Wasteful { get; private set; }
    public int WastefulAlone { get; private set; }

    /// <summary>Frames in which nothing began, ended or arrived, and how many of them allocated beyond what scripts asked for.</summary>
    public int Steady { get; private set; }
    public int WastefulSteady { get; private set; }

    public string Waste => $"{Wasteful} of {sorted.Length} frames allocate, {WastefulAlone} of them not only for scripts, at most {MostBytes} bytes";

    static long ForScripts => LuaHelper.GetLuaManager()?.Lua?.AllocatedForScripts ?? 0;

    /// <param name="finish">Waits for what a frame has left to others, such as its drawing.</param>
    /// <param name="state">Another number after anything has begun, ended or arrived.</param>
    public static FrameTimes Measure(int frames, Action? finish = null, Func<int>? state = null)
    {
        // what begins in one frame is prepared in the one before, and does its first steps in the next
        bool wasWasteful = false;
        int steadyFrames = 0;
        var times = new FrameTimes(frames);
        var (main, all) = (ReadClock(ThisThread), ReadClock(ThisProcess));
        for (int i = 0; i < frames; i++)
        {
            int before = state?.Invoke() ?? 0;
            long forScripts = ForScripts, allocated = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
            App.RunFrames(1);
            finish?.Invoke();
            times.sorted[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            long bytes = GC.GetAllocatedBytesForCurrentThread() - allocated;
            times.MostBytes = Math.Max(times.MostBytes, bytes);
            times.Wasteful += bytes > 0 ? 1 : 0;
            bool isWasteful = bytes > ForScripts - forScripts, isSteady = state?.Invoke() == before;
            times.WastefulAlone += isWasteful ? 1 : 0;
            steadyFrames = isSteady ? steadyFrames + 1 : 0;
            if (steadyFrames >= 3)
            {
                times.Steady++;
                times.WastefulSteady += wasWasteful ? 1 : 0;
            }
            wasWasteful = isWasteful;
            for (int phase = 0; phase < times.phases.Length; phase++)
                times.phases[phase] += App.Timers.Last[phase] / frames;
        }
        (times.mainThread, times.allThreads) = ((ReadClock(ThisThread) - main) / frames, (ReadClock(ThisProcess) - all) / frames);
        Array.Sort(times.sorted);
        return times;
    }

    /// <summary>Milliseconds within which this share of the frames was done.</summary>
    public double Share(double share) => sorted[Math.Min((int)(sorted.Length * share), sorted.Length - 1)];

    /// <summary>
    /// How long processors worked for a frame, whatever else the machine does: best for comparing. Drawing without a graphics card
    /// spreads over all of them.
    /// </summary>
    public string Work => $"best {sorted[0]:0.0} ms; processors work {mainThread:0.0} ms for the main thread and {allThreads - mainThread:0.0} ms for others";

    /// <summary>The phases that took the time, on average.</summary>
    public override string ToString() => string.Join(", ", Enum.GetValues<Phase>().Where(phase => phases[(int)phase] >= 0.05)
        .Select(phase => $"{phase.ToString().ToLowerInvariant()} {phases[(int)phase]:0.0} ms"));

    /// <summary>Milliseconds.</summary>
    static double ReadClock(int clock) => ReadClock(clock, out var time) == 0 ? time.Seconds * 1e3 + time.Nanoseconds / 1e6 : 0;

    struct ClockTime
    {
        public long Seconds, Nanoseconds;
    }

    [DllImport("libc", EntryPoint = "clock_gettime")]
    static extern int ReadClock(int clock, out ClockTime time);
}
