using Engine.Lua.Native;
using static Engine.Lua.Native.LuaApi;

namespace Engine.Lua;

// Functions and tables of the scripts in the host's hands, and when they are given back.

/// <summary>
/// A table or function of the scripts that the host holds. Dispose gives it back at once; a forgotten one is given back by
/// <see cref="LuaHost.ReleaseDropped"/> after .NET has collected it.
/// </summary>
public abstract class LuaReference : IDisposable
{
    /// <summary>Dies together with its owner. An object of its own, because most references need none.</summary>
    sealed class Finalizer(LuaReference owner)
    {
        ~Finalizer() => owner.Dispose();
    }

    Finalizer? finalizer;

    internal LuaReference(LuaHost host, int reference)
    {
        Host = host;
        Reference = reference;
        host.NewReferences.Add(this);
    }

    internal LuaHost Host { get; }

    /// <summary>The key in Lua's registry; 0 after Dispose.</summary>
    internal int Reference { get; private set; }

    internal bool IsDisposed => Reference == 0;

    public bool IsValid => !IsDisposed && !Host.IsClosed;

    internal void Push(nint L)
    {
        ObjectDisposedException.ThrowIf(IsDisposed, this);
        lua_rawgeti(L, Registry, Reference);
    }

    public void Dispose()
    {
        if (IsDisposed)
            return;
        int reference = Reference;
        Reference = 0;
        Host.ReleaseReference(reference);
        if (finalizer != null)
            GC.SuppressFinalize(finalizer);
    }

    internal void AddFinalizer()
    {
        if (!IsDisposed)
            finalizer = new Finalizer(this);
    }
}

/// <summary>A coroutine of the scripts.</summary>
public sealed class LuaThread : LuaReference
{
    internal LuaThread(LuaHost host, int reference) : base(host, reference) { }
}

/// <summary>A function of the scripts.</summary>
public sealed class LuaFunction : LuaReference
{
    internal LuaFunction(LuaHost host, int reference) : base(host, reference) { }

    /// <summary>Starts a call without boxing: <c>function.Begin().With(1).With("a").Run&lt;int&gt;()</c>.</summary>
    public LuaInvocation Begin()
    {
        ObjectDisposedException.ThrowIf(Reference == 0, this);
        nint L = Host.StateForCall();
        int handler = Host.PushHandler(L);
        lua_rawgeti(L, Registry, Reference);
        return new LuaInvocation(Host, L, handler);
    }

    /// <summary>Calls with any values and returns all results, or null when there are none.</summary>
    public object?[]? Call(params ReadOnlySpan<object?> arguments) => Begin().WithAll(arguments).RunForAll();
}

/// <summary>A call that is being put together. Every one that was begun must be run.</summary>
public readonly ref struct LuaInvocation
{
    readonly LuaHost host;
    readonly nint L;
    readonly int handler; // its stack index; the function and the arguments lie above it

    internal LuaInvocation(LuaHost host, nint state, int handler)
    {
        this.host = host;
        L = state;
        this.handler = handler;
    }

    public LuaInvocation With<T>(T argument)
    {
        if (typeof(T).IsPrimitive)
            host.Push(L, argument); // cannot fail, and stays short enough to be inlined
        else
            PushOrClear(argument);
        return this;
    }

    void PushOrClear<T>(T argument)
    {
        try
        {
            host.Push(L, argument);
        }
        catch
        {
            lua_settop(L, handler - 1);
            throw;
        }
    }

    internal LuaInvocation WithAll(ReadOnlySpan<object?> arguments)
    {
        const int certainlyFree = 10;
        if (arguments.Length > certainlyFree)
            host.Reserve(L, arguments.Length + 6);
        foreach (object? argument in arguments)
            With(argument);
        return this;
    }

    /// <summary>The stack on which the arguments lie, for values that no host type stands for.</summary>
    internal nint State => L;

    public void Run()
    {
        host.ProtectedCall(L, handler, 0);
        lua_settop(L, handler - 1);
    }

    /// <summary>Returns the first result; a missing one counts as nil.</summary>
    public T Run<T>()
    {
        host.ProtectedCall(L, handler, 1);
        try
        {
            return host.Read<T>(L, -1);
        }
        finally
        {
            lua_settop(L, handler - 1);
        }
    }

    internal object?[]? RunForAll()
    {
        host.ProtectedCall(L, handler, AllResults);
        int count = lua_gettop(L) - handler;
        object?[]? results = count == 0 ? null : new object?[count];
        for (int i = 0; i < count; i++)
            results![i] = host.ReadAny(L, handler + 1 + i);
        lua_settop(L, handler - 1);
        return results;
    }

    /// <summary>Keeps a function that the call returned in place, ready to be called itself.</summary>
    internal bool RunForFunction(out LuaInvocation next)
    {
        host.ProtectedCall(L, handler, 1);
        next = this;
        if (lua_type(L, -1) == LuaType.Function)
            return true;
        lua_settop(L, handler - 1);
        return false;
    }
}

/// <summary>
/// References made lately. Most are disposed within the same call, and a finalizer costs more than such a call: only those
/// that are still held a little later get one.
/// </summary>
sealed class LuaNewReferences
{
    /// <summary>.NET tests what is stored in an array of objects, but not in one of structs.</summary>
    struct Item
    {
        public LuaReference? Reference;
    }

    readonly Item[] items = new Item[64];
    int count;

    public void Add(LuaReference reference)
    {
        if (count == items.Length)
            Settle();
        items[count++].Reference = reference;
    }

    public void RemoveDisposed()
    {
        while (count > 0 && items[count - 1].Reference!.IsDisposed)
            items[--count].Reference = null;
    }

    public void Settle()
    {
        for (int i = 0; i < count; i++)
        {
            items[i].Reference!.AddFinalizer();
            items[i].Reference = null;
        }
        count = 0;
    }
}
