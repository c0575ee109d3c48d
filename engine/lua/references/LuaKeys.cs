using static Engine.Lua.Native.LuaApi;

namespace Engine.Lua;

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
