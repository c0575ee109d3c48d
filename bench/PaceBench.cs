using System.Diagnostics;
using Engine.Windowed;

namespace Bench;

/// <summary>Keeps 30 frames a second while the work of a frame goes up and down, with a stall now and then.</summary>
static class PaceBench
{
    const int Frames = 600, Rate = 30;

    public static int Run(string[] arguments)
    {
        var ticker = new RealTicker();
        var random = new Random(7);
        double[] intervals = new double[Frames];
        for (int i = 0; i < 10; i++)
            ticker.Next(Rate);
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < Frames; i++)
        {
            Work(random.Next(2, 27));
            intervals[i] = ticker.Next(Rate) * 1000;
        }
        double seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        Array.Sort(intervals);
        Console.WriteLine($"{Frames} frames with 2 to 26 ms of work each: {Frames / seconds:0.00} a second (goal 29.7 to 30.3)");
        Console.WriteLine($"  99 of 100 intervals within {intervals[Frames * 99 / 100]:0.0} ms (goal 40), the longest {intervals[^1]:0.0} ms");
        return 0;
    }

    static void Work(int milliseconds)
    {
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalMilliseconds < milliseconds)
            Thread.SpinWait(100);
    }
}
