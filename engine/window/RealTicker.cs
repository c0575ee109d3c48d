using System.Diagnostics;
using static SDL.SDL3;

namespace Engine.Windowed;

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
