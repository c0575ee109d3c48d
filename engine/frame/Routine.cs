using System.Collections;

namespace Engine;

/// <summary>
/// Steps spread over frames. It may yield null (next frame), <see cref="WaitSeconds"/>, <see cref="WaitForFrameEnd"/>,
/// an <see cref="Operation"/> or another routine, which releases it even when it failed.
/// </summary>
public sealed class Routine
{
    static readonly object Running = new();

    readonly IEnumerator steps;
    object? waitsFor;
    int sinceFrame;

    internal Routine(IEnumerator steps, string? tag, long number) => (this.steps, Tag, Number) = (steps, tag, number);

    public bool IsDone { get; private set; }
    internal string? Tag { get; }
    internal long Number { get; }

    /// <summary>When its wait is over; orders those that go on in the same frame.</summary>
    internal double Due { get; private set; }

    internal void Stop() => IsDone = true;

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
            if (!steps.MoveNext())
            {
                IsDone = true;
                return;
            }
            waitsFor = steps.Current;
        }
        catch (Exception error)
        {
            IsDone = true;
            EngineLog.Failure("A routine ended with a failure", error);
            return;
        }
        sinceFrame = Clock.Frame;
        Due = Clock.ExactNow + (waitsFor is WaitSeconds wait ? wait.Seconds : 0);
    }
}
