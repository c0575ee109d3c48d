using System.Runtime.CompilerServices;
using Engine.Lua.Native;
using static Engine.Lua.Native.LuaApi;

namespace Engine.Lua;

/// <summary>A struct that consists of floats: one field of the table for each.</summary>
sealed class FloatLayout<T>(LuaHost host, string[] fields, LuaTable metatable, LuaFunction make) : Layout<T> where T : unmanaged
{
    readonly LuaName[] names = [.. fields.Select(host.KeepName)];

    public override void Push(nint L, T value)
    {
        ref float first = ref Unsafe.As<T, float>(ref value);
        lua_createtable(L, 0, names.Length);
        for (int i = 0; i < names.Length; i++)
        {
            lua_rawgeti(L, Registry, names[i].Reference);
            lua_pushnumber(L, Unsafe.Add(ref first, i));
            lua_rawset(L, -3);
        }
        metatable.Push(L);
        lua_setmetatable(L, -2);
    }

    public override int Return(nint L, T value)
    {
        const int mostArguments = 4; // as many as the wrappers in classes.lua hand on
        if (names.Length > mostArguments)
        {
            Push(L, value);
            return 1;
        }
        ref float first = ref Unsafe.As<T, float>(ref value);
        lua_pushlightuserdata(L, LuaEntry.CallMark);
        make.Push(L);
        for (int i = 0; i < names.Length; i++)
            lua_pushnumber(L, Unsafe.Add(ref first, i));
        return names.Length + 2;
    }

    public override bool TryRead(nint L, int index, out T value)
    {
        value = default;
        if (lua_type(L, index) != LuaType.Table)
            return false;
        ref float first = ref Unsafe.As<T, float>(ref value);
        lua_pushvalue(L, index);
        for (int i = 0; i < names.Length; i++)
        {
            lua_rawgeti(L, Registry, names[i].Reference);
            lua_rawget(L, -2 - i);
            if (lua_type(L, -1) is not (LuaType.Number or LuaType.Nil))
                throw host.Mismatch(L, -1, $"number in field '{fields[i]}'");
            Unsafe.Add(ref first, i) = (float)lua_tonumber(L, -1);
        }
        Pop(L, names.Length + 1);
        return true;
    }
}
