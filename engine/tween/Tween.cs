namespace Engine;

/// <summary>
/// Brings a value to its end in game time. It starts by itself, with the frame's tweens; the value it starts from is read
/// when its delay is over. Once it has ended it ignores everything.
/// </summary>
public sealed class Tween
{
    static readonly List<Tween?> Running = [];

    readonly Func<Vector3> get;
    readonly Action<Vector3> set;
    readonly float seconds;
    Vector3 start;
    float time;
    int passes;
    bool moving, paused, ended;

    Tween(Func<Vector3> get, Action<Vector3> set, Vector3 end, float seconds)
    {
        (this.get, this.set, End, this.seconds) = (get, set, end, MathF.Max(seconds, 0));
        Running.Add(this);
    }

    /// <summary>Where it leads; may be changed on the way, which leaves its start and its duration alone.</summary>
    public Vector3 End { get; set; }

    public Ease Ease { get; set; }

    /// <summary>Seconds before it begins to move.</summary>
    public float Delay { get; set; }

    /// <summary>How often it runs; −1 for ever.</summary>
    public int Loops { get; set; } = 1;

    /// <summary>Runs every second time backwards instead of starting afresh.</summary>
    public bool BackAndForth { get; set; }

    /// <summary>What <see cref="KillAll"/> knows it by.</summary>
    public object? Target { get; set; }

    /// <summary>Called once after the last run, never inside the call that made the tween.</summary>
    public Action? Completed { get; set; }

    public bool IsPlaying => !ended && !paused;

    public static Tween Float(Func<float> get, Action<float> set, float end, float seconds) =>
        new(() => new Vector3(get(), 0, 0), value => set(value.X), new Vector3(end, 0, 0), seconds);

    public static Tween Vector2(Func<Vector2> get, Action<Vector2> set, Vector2 end, float seconds) =>
        new(() => new Vector3(get(), 0), value => set(new Vector2(value.X, value.Y)), new Vector3(end, 0), seconds);

    public static Tween Vector3(Func<Vector3> get, Action<Vector3> set, Vector3 end, float seconds) => new(get, set, end, seconds);

    /// <summary>Ends all tweens of a target where they are.</summary>
    public static void KillAll(object target)
    {
        foreach (var tween in Running)
        {
            if (tween?.Target == target)
                tween.Kill();
        }
    }

    public void Pause() => paused = true;

    public void Play() => paused = false;

    /// <summary>Ends it where it is, without completing it.</summary>
    public void Kill() => ended = true;

    internal static void RunAll(float passed)
    {
        // what starts during this loop begins with the next frame
        for (int i = 0, count = Running.Count; i < count; i++)
        {
            if (!Running[i]!.Advance(passed))
                Running[i] = null;
        }
        Running.RemoveAll(static tween => tween == null);
    }

    internal static void Reset() => Running.Clear();

    bool Advance(float passed)
    {
        if (!IsPlaying)
            return !ended;
        time += passed;
        if (!moving && !Begin())
            return !ended;

        const float rounding = 1e-5f;
        int over = seconds <= rounding ? 1 : (int)((time + rounding) / seconds);
        passes += over;
        time = MathF.Max(0, time - over * seconds);
        if (Loops >= 0 && passes >= Loops)
        {
            ended = true;
            Set(BackAndForth && Loops > 0 && Loops % 2 == 0 ? 0 : 1);
            if (Completed is { } completed)
                Guard.Run("The completion of a tween failed", completed);
            return false;
        }
        float part = seconds <= rounding ? 1 : time / seconds;
        Set(Easing.At(Ease, BackAndForth && passes % 2 == 1 ? 1 - part : part));
        return !ended;
    }

    bool Begin()
    {
        if (time < Delay)
            return false;
        try
        {
            (start, moving, time) = (get(), true, time - Delay);
        }
        catch (Exception error)
        {
            EngineLog.Failure("A tween could not read where it starts", error);
            ended = true;
        }
        return moving;
    }

    void Set(float part) => Guard.Run("A tween could not set its value", set, part == 1 ? End : start + (End - start) * part);
}

/// <summary>
/// The standard curves. Each family is written once, as the curve that starts slowly;
/// "out" runs it backwards, "in-out" joins the two halves.
/// </summary>
public static class Easing
{
    public static float At(Ease ease, float part)
    {
        part = Math.Clamp(part, 0, 1);
        if (ease == Ease.Default)
            ease = Ease.QuadOut;
        if (ease is Ease.Linear or > Ease.BounceInOut || part is 0 or 1)
            return part;
        int number = (int)ease - (int)Ease.SineIn, family = number / 3;
        return (number % 3) switch
        {
            0 => In(family, part),
            1 => 1 - In(family, 1 - part),
            _ => part < 0.5f ? In(family, part * 2) / 2 : 1 - In(family, 2 - part * 2) / 2,
        };
    }

    static float In(int family, float t) => family switch
    {
        0 => 1 - MathF.Cos(t * MathF.PI / 2),
        1 => t * t,
        2 => t * t * t,
        3 => t * t * t * t,
        4 => t * t * t * t * t,
        5 => MathF.Pow(2, 10 * (t - 1)),
        6 => 1 - MathF.Sqrt(1 - t * t),
        7 => -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * MathF.Tau / 0.3f),
        8 => t * t * (2.70158f * t - 1.70158f),
        _ => 1 - Bounce(1 - t),
    };

    static float Bounce(float t)
    {
        const float step = 2.75f, height = 7.5625f;
        return t switch
        {
            < 1 / step => height * t * t,
            < 2 / step => height * (t -= 1.5f / step) * t + 0.75f,
            < 2.5f / step => height * (t -= 2.25f / step) * t + 0.9375f,
            _ => height * (t -= 2.625f / step) * t + 0.984375f,
        };
    }
}

/// <summary>The curves of movement; the numbers are those the scripts use.</summary>
[LuaBound]
public enum Ease
{
    Default, Linear, SineIn, SineOut, SineInOut, QuadIn, QuadOut, QuadInOut, CubicIn, CubicOut, CubicInOut,
    QuartIn, QuartOut, QuartInOut, QuintIn, QuintOut, QuintInOut, ExpoIn, ExpoOut, ExpoInOut, CircIn, CircOut, CircInOut,
    ElasticIn, ElasticOut, ElasticInOut, BackIn, BackOut, BackInOut, BounceIn, BounceOut, BounceInOut,
}
