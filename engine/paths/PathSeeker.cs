using Engine.Lua;

namespace Engine;

/// <summary>
/// Asks for ways on behalf of a unit. Several listeners may share it, and each of them hears of every search. A new search
/// replaces one that is still under way. With a <see cref="PathSmoother"/> on the object the ways are straight where they can be.
/// </summary>
[InContent, LuaBound]
public sealed class PathSeeker : Component
{
    /// <summary>Layers on whose ground start and end are set.</summary>
    public int EndPointMask;

    /// <summary>Enough for most ways across a school.</summary>
    const int UsualPoints = 128;

    WalkPath? spare;

    /// <summary>The last one that was asked for and not cancelled.</summary>
    public WalkPath? Current { get; private set; }

    /// <summary>Told when the search begins and when it has ended, found or not, both in a later frame.</summary>
    [LuaHidden]
    public event Action<WalkPath>? BeforeSearch, PathCompleted;

    /// <summary>The path reports an error at once when it cannot even be searched for.</summary>
    public WalkPath StartPath(Vector3 from, Vector3 to)
    {
        var path = spare ?? new WalkPath(from, to) { Seeker = this, Points = new(UsualPoints) };
        if (path == spare)
            path.Renew(from, to);
        (Current, spare) = (path, null);
        PathSystem.Ask(path);
        return path;
    }

    /// <summary>Gives back a path that nobody needs any more. The next search uses it, so that people who walk all day leave nothing behind.</summary>
    [LuaHidden]
    public void Return(WalkPath path)
    {
        if (path.IsDone && path.Seeker == this && path != Current)
            spare = path;
    }

    public void Cancel() => Current = null;

    internal void Announce(WalkPath path) => Tell(BeforeSearch, path);

    internal void Deliver(WalkPath path) => Tell(PathCompleted, path);

    static void Tell(Action<WalkPath>? listeners, WalkPath path)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Guard.Run("The listener of a path failed", listener, path);
    }
}
