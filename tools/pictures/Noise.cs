namespace Tools;

/// <summary>Repeatable noise for painted surfaces and uneven ground.</summary>
static class Noise
{
    /// <summary>A random number 0..1 that is always the same for the same cell.</summary>
    public static float Cell(int x, int y)
    {
        uint h = (uint)x * 374761393u + (uint)y * 668265263u;
        h = (h ^ (h >> 13)) * 1274126177u;
        return ((h ^ (h >> 16)) & 0xFFFF) / 65535f;
    }

    /// <summary>Smooth noise 0..1 that repeats every <paramref name="period"/> cells both ways.</summary>
    public static float Smooth(float x, float y, int period)
    {
        int left = (int)MathF.Floor(x), top = (int)MathF.Floor(y);
        float u = Ease(x - left), v = Ease(y - top);
        float upper = float.Lerp(Wrapped(left, top), Wrapped(left + 1, top), u);
        float lower = float.Lerp(Wrapped(left, top + 1), Wrapped(left + 1, top + 1), u);
        return float.Lerp(upper, lower, v);

        float Wrapped(int cx, int cy) => Cell((cx % period + period) % period, (cy % period + period) % period);
    }

    public static float Ease(float t)
    {
        t = Math.Clamp(t, 0, 1);
        return t * t * (3 - 2 * t);
    }
}
