using System.Collections;
using System.Globalization;

namespace Engine;

/// <summary>
/// Steps spread over frames. It may yield null (next frame), <see cref="WaitSeconds"/> or a plain number of seconds,
/// <see cref="WaitForFrameEnd"/>, an <see cref="Operation"/>, further steps, which run as part of it, or another routine, which
/// releases it even when it failed. Anything else ends it with a failure.
/// </summary>
public sealed class Routine
{
    static readonly object Running = new();
    static readonly IEnumerator Nothing = Array.Empty<object>().GetEnumerator();

    IEnumerator steps;
    Stack<IEnumerator>? outer;
    object? waitsFor;
    int sinceFrame;

    internal Routine(IEnumerator steps, string? tag, long number) => (this.steps, Tag, Number) = (steps, tag, number);

    public bool IsDone { get; private set; }
    internal string? Tag { get; }
    internal long Number { get; }

    /// <summary>When its wait is over; orders those that go on in the same frame.</summary>
    internal double Due { get; private set; }

    internal void Stop()
    {
        IsDone = true;
        if (waitsFor != Running)
            LetGo();
    }

    internal bool IsReady(bool frameHasEnded) => !IsDone && waitsFor switch
    {
        WaitForFrameEnd => frameHasEnded,
        Operation operation => !frameHasEnded && operation.IsDone,
        Routine routine => !frameHasEnded && routine.IsDone,
        _ => !frameHasEnded && waitsFor != Running && Clock.Frame > sinceFrame && Due <= Clock.ExactNow + 1e-6,
    };

    /// <summary>Runs on to the next wait. One that is stopped by its own step still gets there.</summary>
    internal void Advance()
    {
        waitsFor = Running;
        try
        {
            while (!RunToWait())
            {
                if (outer is not { Count: > 0 })
                {
                    IsDone = true;
                    return;
                }
                steps = outer.Pop();
            }
        }
        catch (Exception error)
        {
            IsDone = true;
            EngineLog.Failure("A routine ended with a failure", error);
            return;
        }
        finally
        {
            if (IsDone)
                LetGo();
        }
        sinceFrame = Clock.Frame;
    }

    /// <summary>Many keep the routine they have started last, but nobody needs what its steps have worked with.</summary>
    void LetGo() => (steps, outer, waitsFor) = (Nothing, null, null);

    /// <summary>False when the steps have come to their end. Steps that they yield take their place until those have ended.</summary>
    bool RunToWait()
    {
        while (steps.MoveNext())
        {
            var wait = steps.Current;
            if (wait is IEnumerator inner)
            {
                (outer ??= []).Push(steps);
                steps = inner;
                continue;
            }
            Due = Clock.ExactNow + SecondsOf(wait);
            waitsFor = wait;
            return true;
        }
        return false;
    }

    static double SecondsOf(object? wait) => wait switch
    {
        null or WaitForFrameEnd or Operation or Routine => 0,
        WaitSeconds seconds => seconds.Seconds,
        int or float or double => Convert.ToDouble(wait, CultureInfo.InvariantCulture),
        _ => throw new InvalidOperationException($"A routine cannot wait for a {wait.GetType().Name}."),
    };
}

/// <summary>What a routine yields to go on when the frame has been drawn. One object serves everybody.</summary>
public sealed class WaitForFrameEnd
{
    public static readonly WaitForFrameEnd Instance = new();
}

/// <summary>What a routine yields to go on after some game time; with 0 on a later frame too.</summary>
public sealed class WaitSeconds(float seconds)
{
    public float Seconds { get; } = seconds;
}

/// <summary>Runs routines that belong to nobody. Its owner calls <see cref="Update"/> once a frame and <see cref="LateUpdate"/> at its end.</summary>
public sealed class RoutineScheduler
{
    static readonly Comparison<Routine> ByDueTime =
        (a, b) => a.Due != b.Due ? a.Due.CompareTo(b.Due) : a.Number.CompareTo(b.Number);

    readonly List<Routine> routines = [], ready = [];
    long lastNumber;

    public int Count => routines.Count;

    /// <summary>The first stretch runs at once, up to the first wait.</summary>
    public Routine Run(IEnumerator steps, string? tag = null)
    {
        var routine = new Routine(steps, tag, ++lastNumber);
        routines.Add(routine);
        routine.Advance();
        return routine;
    }

    /// <summary>Ends all routines with a tag, the running one at its next wait.</summary>
    public void Kill(string tag)
    {
        foreach (var routine in routines)
        {
            if (routine.Tag == tag)
                routine.Stop();
        }
    }

    public void KillAll()
    {
        foreach (var routine in routines)
            routine.Stop();
    }

    public void Update() => Advance(frameHasEnded: false);

    /// <summary>Here those go on that wait until everything else in the frame is done.</summary>
    public void LateUpdate() => Advance(frameHasEnded: true);

    void Advance(bool frameHasEnded)
    {
        routines.RemoveAll(static routine => routine.IsDone);
        ready.Clear();
        foreach (var routine in routines)
        {
            if (routine.IsReady(frameHasEnded))
                ready.Add(routine);
        }
        if (ready.Count > 1)
            ready.Sort(ByDueTime);
        for (int i = 0; i < ready.Count; i++)
        {
            if (!ready[i].IsDone)
                ready[i].Advance();
        }
    }
}
