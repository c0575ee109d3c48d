using Engine.Lua.Native;
using static Engine.Lua.Native.LuaApi;

namespace Engine.Lua;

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
