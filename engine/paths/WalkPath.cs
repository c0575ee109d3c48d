using Engine.Lua;

namespace Engine;

/// <summary>A way that was asked for, and what became of it. It arrives in a later frame, found or not.</summary>
[LuaBound]
public sealed class WalkPath(Vector3 from, Vector3 to)
{
    static int lastId;

    public Vector3 From { get; private set; } = from;
    public Vector3 To { get; private set; } = to;
    public int Id { get; private set; } = ++lastId;
    public bool IsDone { get; private set; }
    public bool HasError => State == PathState.Error;
    public string ErrorText { get; private set; } = "";

    /// <summary>Partial when it ends beside a goal that cannot be reached.</summary>
    public PathState State { get; private set; }

    /// <summary>From the start to the end. The list is the receiver's: he may change or empty it.</summary>
    public List<Vector3> Points { get; internal init; } = [];

    /// <summary>Told once, when a frame's arrivals are handled.</summary>
    [LuaHidden]
    public event Action<WalkPath>? Completed;

    /// <summary>Who asked; only his newest path is delivered.</summary>
    internal PathSeeker? Seeker { get; init; }

    /// <summary>Serves another search, as if it were new. It must have arrived, and nobody may need it any more.</summary>
    internal void Renew(Vector3 from, Vector3 to)
    {
        (From, To, Id) = (from, to, ++lastId);
        (IsDone, State, ErrorText, Completed) = (false, PathState.NotCalculated, "", null);
        Points.Clear();
    }

    internal void Finish(bool isPartial) => State = isPartial ? PathState.Partial : PathState.Complete;

    internal void Fail(string reason) => (State, ErrorText) = (PathState.Error, reason);

    internal void Deliver()
    {
        IsDone = true;
        foreach (var receiver in Delegate.EnumerateInvocationList(Completed))
            Guard.Run("The receiver of a path failed", receiver, this);
    }
}

public enum PathState { NotCalculated, Error, Complete, Partial }
