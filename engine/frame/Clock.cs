namespace Engine;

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

    [LuaBound] public static int Frame { get; private set; }
    [LuaBound] public static float Now => (float)now;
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
