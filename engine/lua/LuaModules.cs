using System.Collections;
using System.Runtime.InteropServices;
using static Engine.Lua.Native.LuaApi;

namespace Engine.Lua;

// How scripts take part in a frame: what they can require, the beats they are called on, coroutines that wait.

/// <summary>What scripts can "require": their own files through the host's file source, and native modules.</summary>
public sealed unsafe class LuaModules
{
    readonly LuaHost host;
    readonly LuaFunction store;

    internal LuaModules(LuaHost host)
    {
        this.host = host;
        using var loader = host.Classes.Wrap(&LoadScript);
        store = (LuaFunction)host.RunResource("modules", loader)![0]!;
    }

    /// <summary>Opens lpeg, socket.core, cjson and cjson.safe from Debian's packages.</summary>
    public void OpenNativeModules()
    {
        OpenNative("lpeg", "liblua5.1-lpeg.so.2", "luaopen_lpeg", "lua-lpeg");
        OpenNative("socket.core", "liblua5.1-socket.so.2", "luaopen_socket_core", "lua-socket");
        OpenNative("cjson", "liblua5.1-cjson.so.0", "luaopen_cjson", "lua-cjson");
        OpenNative("cjson.safe", "liblua5.1-cjson.so.0", "luaopen_cjson_safe", "lua-cjson");
    }

    public void OpenNative(string name, string fileName, string opener, string package)
    {
        if (!NativeLibrary.TryLoad(fileName, out nint library))
            throw new DllNotFoundException($"{fileName} is missing: install the Debian package {package}");

        nint L = host.StateForCall();
        int handler = host.PushHandler(L);
        lua_pushcclosure(L, NativeLibrary.GetExport(library, opener), 0);
        host.Push(L, name);
        host.ProtectedCall(L, handler, 1);
        using var module = host.Read<LuaTable>(L, -1);
        lua_settop(L, handler - 1);
        Add(name, module);
    }

    /// <summary>Makes a table available to "require".</summary>
    public void Add(string name, LuaTable module) => store.Begin().With(name).With(module).Run();

    /// <summary>Lua's loader hook: a function when the module was found, else the text that says where it was looked for.</summary>
    static int LoadScript(LuaCall call)
    {
        string name = call.Get<string>(1).Replace('.', '/');
        var files = call.Host.Files;
        if (files?.ReadFile(name) is not { } code)
            return call.Return(files?.DescribeSearch(name) ?? "\n\tno file source");
        using var chunk = call.Host.Load(code, "@" + name);
        return call.Return(chunk);
    }
}

/// <summary>
/// Runs the scripts' share of each frame: the event tables "UpdateBeat" and "LateUpdateBeat", which the scripts make. An
/// error there ends that frame's run only.
/// </summary>
public sealed class LuaDriver : Component
{
    LuaBeat? update, lateUpdate;

    /// <summary>Set it in the frame in which the component is added.</summary>
    public LuaHost Host { get; set; } = null!;

    protected override void OnFirstFrame()
    {
        try
        {
            update = LuaBeat.Find(Host, "UpdateBeat");
            lateUpdate = LuaBeat.Find(Host, "LateUpdateBeat");
        }
        catch (LuaException)
        {
            DestroyLater();
            throw;
        }
    }

    protected override void OnFrame()
    {
        try
        {
            update?.Run(Clock.Delta, Clock.RealDelta);
        }
        finally
        {
            Host.ReleaseDropped();
        }
    }

    protected override void OnLateFrame() => lateUpdate?.Run();

    protected override void OnDestroyed()
    {
        update?.Dispose();
        lateUpdate?.Dispose();
    }
}

/// <summary>An event table of the scripts that the host calls: a table with a method "Call".</summary>
sealed class LuaBeat(LuaTable table, LuaFunction call) : IDisposable
{
    public static LuaBeat Find(LuaHost host, string name)
    {
        if (host.Global<LuaTable?>(name) is not { } table)
            throw new LuaException($"Lua table {name} not exists");
        return new LuaBeat(table, table.Get<LuaFunction?>("Call") ?? throw new LuaException($"Lua table {name} has no function Call"));
    }

    public void Run() => call.Begin().With(table).Run();

    public void Run(float delta, float realDelta) => call.Begin().With(table).With(delta).With(realDelta).Run();

    public void Dispose()
    {
        call.Dispose();
        table.Dispose();
    }
}

/// <summary>
/// Lets the scripts' coroutines wait: each that does becomes a routine of the engine, on the component that it was started
/// for, and so ends with that component.
/// </summary>
public sealed unsafe class LuaRoutines
{
    readonly LuaFunction resume;

    internal LuaRoutines(LuaHost host)
    {
        using var wait = host.Classes.Wrap(&Wait);
        resume = (LuaFunction)host.RunResource("routines", wait)![0]!;
    }

    /// <summary>Carries the routines that were started without a component; without it they belong to nobody.</summary>
    public Component? Owner { get; set; }

    /// <summary>The one that is going on now; it is used again when its coroutine waits again.</summary>
    internal LuaWait? Running { get; set; }

    internal void Resume(LuaThread thread) => resume.Begin().With(thread).Run();

    /// <summary>Arguments: the coroutine, its component or nil, and the seconds to wait; without seconds, until the frame has ended.</summary>
    static int Wait(LuaCall call)
    {
        var routines = call.Host.Routines;
        nint thread = lua_topointer(call.State, 1);
        float? seconds = call.Get<float?>(3);
        if (routines.Running is { } running && running.Thread == thread)
        {
            running.WaitAgain(seconds);
            return 0;
        }
        var wait = new LuaWait(call.Host, call.Get<LuaThread>(1), thread, seconds);
        var owner = call.Get<Component?>(2) ?? routines.Owner;
        if (owner == null)
            App.Routines.Run(wait);
        else if (owner.IsAlive()) // else the coroutine has reached its next wait, and that was its end
            owner.StartRoutine(wait);
        return 0;
    }
}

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
