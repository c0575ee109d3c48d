using System.Diagnostics;

namespace Engine.Windowed;

/// <summary>
/// Whether a processor that draws has time left for softer edges. With a fixed clock it always has, so that runs are equal.
/// </summary>
sealed class FrameLoad(bool unlimited)
{
    /// <summary>Milliseconds of a frame's 33 beyond which it is too much, and below which it can be tried again.</summary>
    const double TooMuch = 27, Little = 14;

    long begun;
    double usual;

    public bool HasTime { get; private set; } = true;

    public void Begin() => begun = Stopwatch.GetTimestamp();

    public void End()
    {
        if (unlimited)
            return;
        usual += (Stopwatch.GetElapsedTime(begun).TotalMilliseconds - usual) * 0.05;
        HasTime = HasTime ? usual < TooMuch : usual < Little;
    }
}
