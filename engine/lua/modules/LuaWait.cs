using System.Collections;

namespace Engine.Lua;

/// <summary>The engine's side of a coroutine that waits: each step lets it run to its next wait.</summary>
sealed class LuaWait(LuaHost host, LuaThread coroutine, nint thread, float? first) : IEnumerator
{
    object? waitsFor = WaitFor(first, null);
    bool isWaiting = true, hasBegun;

    /// <summary>Which coroutine it is.</summary>
    public nint Thread => thread;

    public object? Current => waitsFor;

    public void WaitAgain(float? seconds)
    {
        waitsFor = WaitFor(seconds, waitsFor);
        isWaiting = true;
    }

    public bool MoveNext()
    {
        if (!hasBegun)
            return hasBegun = true;
        if (host.IsClosed)
            return false;

        isWaiting = false;
        var outer = host.Routines.Running;
        host.Routines.Running = this;
        try
        {
            host.Routines.Resume(coroutine);
        }
        finally
        {
            host.Routines.Running = outer;
            if (!isWaiting)
                coroutine.Dispose();
        }
        return isWaiting;
    }

    public void Reset() => throw new NotSupportedException();

    /// <summary>Most routines wait for the same time again and again, so the last wait is used again.</summary>
    static object? WaitFor(float? seconds, object? last) => seconds switch
    {
        null => WaitForFrameEnd.Instance,
        <= 0 => null,
        _ => last is WaitSeconds wait && wait.Seconds == seconds ? last : new WaitSeconds(seconds.Value),
    };
}
