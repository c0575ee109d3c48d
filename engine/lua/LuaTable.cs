using Engine.Lua.Native;
using static Engine.Lua.Native.LuaApi;

namespace Engine.Lua;

// A table in the host's hands, and names that are found quickly in it.

/// <summary>A table of the scripts. Reads and writes respect metatables, as a script's own would.</summary>
public sealed class LuaTable : LuaReference
{
    internal LuaTable(LuaHost host, int reference) : base(host, reference) { }

    public object? this[string key]
    {
        get => Get<object?>(key);
        set => Set(key, value);
    }

    public object? this[int index]
    {
        get => Get<object?>(index);
        set => Set(index, value);
    }

    public T Get<T>(string key)
    {
        nint L = PushSelf();
        Host.Texts.Push(L, key);
        return TakeField<string, T>(L, key);
    }

    public T Get<T>(int index)
    {
        nint L = PushSelf();
        lua_pushinteger(L, index);
        return TakeField<int, T>(L, index);
    }

    public T Get<T>(LuaName key)
    {
        nint L = PushSelf();
        lua_rawgeti(L, Registry, key.Reference);
        return TakeField<LuaName, T>(L, key);
    }

    public void Set<T>(string key, T value) => SetField(key, value);

    public void Set<T>(int index, T value) => SetField(index, value);

    public void Set<T>(LuaName key, T value) => SetField(key, value);

    /// <summary>The length of the list part.</summary>
    public int Length
    {
        get
        {
            nint L = PushSelf();
            int length = (int)lua_objlen(L, -1);
            Pop(L);
            return length;
        }
    }

    /// <summary>The list part in order, as long as the script's "#" says; null when there is none.</summary>
    public object?[]? ToArray()
    {
        nint L = PushSelf();
        int length = (int)lua_objlen(L, -1);
        object?[]? items = length == 0 ? null : new object?[length];
        for (int i = 0; i < length; i++)
        {
            lua_rawgeti(L, -1, i + 1);
            items![i] = Host.ReadAny(L, -1);
            Pop(L);
        }
        Pop(L);
        return items;
    }

    /// <summary>A copy of all keys and values, in the table's own order.</summary>
    public List<KeyValuePair<object, object?>> Pairs()
    {
        var pairs = new List<KeyValuePair<object, object?>>();
        nint L = PushSelf();
        lua_pushnil(L);
        while (lua_next(L, -2) != 0) // no script runs in this loop, so the key stays valid
        {
            pairs.Add(new(Host.ReadAny(L, -2)!, Host.ReadAny(L, -1)));
            Pop(L);
        }
        Pop(L);
        return pairs;
    }

    nint PushSelf()
    {
        nint L = Host.StateForCall();
        Push(L);
        return L;
    }

    /// <summary>Reads the field whose key lies above the table, and takes both off the stack.</summary>
    T TakeField<TKey, T>(nint L, TKey key)
    {
        int start = lua_gettop(L) - 1;
        lua_rawget(L, start);
        if (lua_type(L, -1) == LuaType.Nil && lua_getmetatable(L, start) != 0)
        {
            lua_settop(L, start - 1);
            return Host.ReadField.Begin().With(this).With(key).Run<T>(); // metamethods may raise errors
        }
        try
        {
            return Host.Read<T>(L, -1);
        }
        finally
        {
            lua_settop(L, start - 1);
        }
    }

    void SetField<TKey, T>(TKey key, T value)
    {
        nint L = PushSelf();
        int start = lua_gettop(L);
        if (lua_getmetatable(L, start) != 0)
        {
            lua_settop(L, start - 1);
            Host.WriteField.Begin().With(this).With(key).With(value).Run();
            return;
        }
        try
        {
            Host.Push(L, key);
            Host.Push(L, value);
            lua_rawset(L, start);
        }
        finally
        {
            lua_settop(L, start - 1);
        }
    }
}

/// <summary>
/// Finds functions by dotted names. Only the parts of the names are kept, not the functions, so a script that was loaded
/// again is called in its new form.
/// </summary>
sealed class LuaLookup
{
    readonly LuaHost host;
    readonly LuaFunction find, split;
    readonly Dictionary<string, LuaName[]> paths = [];

    public LuaLookup(LuaHost host)
    {
        this.host = host;
        object?[] functions = host.RunResource("lookup")!;
        find = (LuaFunction)functions[0]!;
        split = (LuaFunction)functions[1]!;
    }

    public LuaFunction? Find(string name) => find.Begin().With(name).Run<LuaFunction>();

    /// <summary>Starts a call of the function. Tables with metamethods on the way are left to a script.</summary>
    public bool Begin(string name, out LuaInvocation call)
    {
        var path = PathOf(name);
        nint L = host.StateForCall();
        int handler = host.PushHandler(L);
        call = new LuaInvocation(host, L, handler);
        if (path.Length > 0 && PushRaw(L, path))
            return true;
        lua_settop(L, handler - 1);
        return find.Begin().With(name).RunForFunction(out call);
    }

    static bool PushRaw(nint L, LuaName[] path)
    {
        lua_rawgeti(L, Registry, path[0].Reference);
        lua_rawget(L, Globals);
        for (int i = 1; i < path.Length; i++)
        {
            if (lua_type(L, -1) != LuaType.Table)
                return false;
            lua_rawgeti(L, Registry, path[i].Reference);
            lua_rawget(L, -2);
            lua_remove(L, -2);
        }
        return lua_type(L, -1) == LuaType.Function;
    }

    LuaName[] PathOf(string name)
    {
        if (!paths.TryGetValue(name, out var path))
            paths[name] = path = [.. (split.Call(name) ?? []).Select(part => host.KeepName((string)part!))];
        return path;
    }
}

/// <summary>
/// The numbers under which Lua's registry keeps values for the host. Lua's own functions for this store a list of the free
/// ones in the registry itself, which takes several times as long.
/// </summary>
sealed class LuaKeys
{
    const int FirstRoom = 4096;

    int[] free = new int[FirstRoom];
    int freeCount;

    /// <summary>
    /// Lua finds a whole number much faster in a table's list part than among its other keys, and a number that comes while
    /// there is room among those stays there. So the list part is made long enough at once.
    /// </summary>
    public LuaKeys(nint L)
    {
        int first = (int)lua_objlen(L, Registry) + 1;
        for (int i = 0; i < FirstRoom; i++)
            Release(L, first + i);
    }

    /// <summary>Takes the value on top of the stack into the registry.</summary>
    public int Take(nint L)
    {
        if (freeCount == 0)
            return luaL_ref(L, Registry);
        int key = free[--freeCount];
        lua_rawseti(L, Registry, key);
        return key;
    }

    public void Release(nint L, int key)
    {
        lua_pushboolean(L, 0); // not nil: Lua would take the number for a new one
        lua_rawseti(L, Registry, key);
        if (freeCount == free.Length)
            Array.Resize(ref free, freeCount * 2);
        free[freeCount++] = key;
    }
}

/// <summary>
/// Text that a Lua state keeps as a string of its own, for good. As a key of tables it is much quicker than text from the
/// host, which is encoded and hashed at each use. Made by <see cref="LuaHost.KeepName"/>, for that host alone.
/// </summary>
public readonly struct LuaName
{
    internal LuaName(int reference) => Reference = reference;

    internal int Reference { get; }
}
