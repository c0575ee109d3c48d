using Engine.Lua;

namespace Engine;

/// <summary>A way that was asked for, and what became of it. It arrives in a later frame, found or not.</summary>
[LuaBound]
public sealed class WalkPath(Vector3 from, Vector3 to)
{
    static int lastId;

    public Vector3 From { get; } = from;
    public Vector3 To { get; } = to;
    public int Id { get; } = ++lastId;
    public bool IsDone { get; private set; }
    public bool HasError => State == PathState.Error;
    public string ErrorText { get; private set; } = "";

    /// <summary>Partial when it ends beside a goal that cannot be reached.</summary>
    public PathState State { get; private set; }

    /// <summary>From the start to the end. The list is the receiver's: he may change or empty it.</summary>
    public List<Vector3> Points { get; private set; } = [];

    /// <summary>Told once, when a frame's arrivals are handled.</summary>
    [LuaHidden]
    public event Action<WalkPath>? Completed;

    /// <summary>Who asked; only his newest path is delivered.</summary>
    internal PathSeeker? Seeker { get; init; }

    internal void Finish(List<Vector3> points, bool isPartial) => (Points, State) = (points, isPartial ? PathState.Partial : PathState.Complete);

    internal void Fail(string reason) => (State, ErrorText) = (PathState.Error, reason);

    internal void Deliver()
    {
        IsDone = true;
        foreach (var receiver in Delegate.EnumerateInvocationList(Completed))
            Guard.Run("The receiver of a path failed", receiver, this);
    }
}

public enum PathState { NotCalculated, Error, Complete, Partial }
