using System.Diagnostics;
using System.Globalization;

namespace Engine;

// Time, chance, and how long the phases of a frame take.

/// <summary>Game time and real time. Nothing in the program asks the system for the time; it asks here.</summary>
[LuaBound]
public static class Clock
{
    /// <summary>A longer frame counts as this long, so that a stall does not fling anything.</summary>
    const double LongestFrame = 1;

    static double now, real;
    static DateTime start = DateTime.UnixEpoch;

    /// <summary>Duration of this frame in game time.</summary>
    [LuaBound] public static float Delta { get; private set; }

    /// <summary>Duration of this frame, whatever the scale.</summary>
    [LuaBound] public static float RealDelta { get; private set; }

    /// <summary>Speed of game time: 0 stops it, 2 doubles it.</summary>
    [LuaBound] public static float Scale { get; set; } = 1;

    /// <summary>How many frames there have been.</summary>
    [LuaBound] public static int Frame { get; private set; }
    /// <summary>Seconds of game time since the start.</summary>
    [LuaBound] public static float Now => (float)now;
    /// <summary>Seconds since the start, also while the game stands still.</summary>
    [LuaBound] public static float Real => (float)real;
    public static double ExactNow => now;
    public static double ExactReal => real;
    public static DateTime UtcTime => App.HasFixedClock ? start.AddSeconds(real) : DateTime.UtcNow;
    public static DateTime LocalTime => App.HasFixedClock ? UtcTime : DateTime.Now;

    internal static void Advance(double seconds)
    {
        seconds = Math.Min(seconds, LongestFrame);
        Frame++;
        real += seconds;
        now += seconds * Scale;
        RealDelta = (float)seconds;
        Delta = (float)(seconds * Scale);
    }

    internal static void Reset()
    {
        (now, real, Frame, Delta, RealDelta, Scale) = (0, 0, 0, 0, 0, 1);
        start = new DateTime(2026, 1, 1, 8, 0, 0, DateTimeKind.Utc);
    }
}

/// <summary>The engine's random numbers. With a seed every run draws the same ones; other generators take their seed from here.</summary>
public static class Chance
{
    static Random random = new();

    public static void Seed(int seed) => random = new Random(seed);

    /// <summary>A seed for a generator of its own.</summary>
    public static int NewSeed() => random.Next();

    /// <summary>Both ends are possible.</summary>
    public static float Range(float from, float to) => from + (to - from) * (random.Next(1 << 24) / (float)((1 << 24) - 1));

    /// <summary>Without the upper end; an empty range gives its lower end.</summary>
    public static int Range(int from, int to) => to <= from ? from : (int)random.NextInt64(from, to);

    public static Vector2 InDisc()
    {
        float angle = Range(0, MathF.Tau), radius = MathF.Sqrt(Range(0f, 1));
        return new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * radius;
    }

    public static Vector3 InSphere()
    {
        float y = Range(-1f, 1), angle = Range(0, MathF.Tau), side = MathF.Sqrt(1 - y * y);
        return new Vector3(MathF.Cos(angle) * side, y, MathF.Sin(angle) * side) * MathF.Cbrt(Range(0f, 1));
    }
}

/// <summary>How long each phase of each frame took; written as CSV on request.</summary>
public sealed class PhaseTimers
{
    static readonly int Count = Enum.GetValues<Phase>().Length;

    readonly double[] current = new double[Count];
    StreamWriter? file;
    long begun;

    /// <summary>Milliseconds of the last whole frame.</summary>
    public double[] Last { get; } = new double[Count];

    public double this[Phase phase] => Last[(int)phase];

    public void Begin() => begun = Stopwatch.GetTimestamp();

    public void End(Phase phase)
    {
        long now = Stopwatch.GetTimestamp();
        current[(int)phase] += (now - begun) * 1000.0 / Stopwatch.Frequency;
        begun = now;
    }

    public void EndFrame(int frame)
    {
        current.CopyTo(Last, 0);
        Array.Clear(current);
        file?.WriteLine(frame + "," + string.Join(",", Last.Select(time => time.ToString("0.000", CultureInfo.InvariantCulture))));
    }

    public void WriteTo(string path)
    {
        file = new StreamWriter(path);
        file.WriteLine("frame," + string.Join(",", Enum.GetNames<Phase>()).ToLowerInvariant());
    }

    public void Close()
    {
        file?.Dispose();
        file = null;
    }
}

/// <summary>The stretches of a frame, in their order.</summary>
public enum Phase { Events, Arrivals, Start, Update, Trees, Calls, Tweens, Animation, Physics, Late, Destruction, Drawing, End }
