using System.Diagnostics;
using System.Globalization;

namespace Engine;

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
