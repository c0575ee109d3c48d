using static Engine.Lua.Native.LuaApi;

namespace Engine.Lua;

/// <summary>
/// The host hands over the same texts again and again, such as names of fields and functions. One that comes twice stays in
/// Lua, which saves encoding and hashing it. It is known by its place in .NET's memory, not by its characters.
/// </summary>
sealed class LuaTexts(LuaHost host)
{
    struct Entry
    {
        public string? Text;
        public int Reference; // the key in Lua's registry, which the entry keeps for its next text
        public bool IsKept;
    }

    const int LongestKept = 40;

    readonly Entry[] entries = new Entry[512];

    public void Push(nint L, string? text)
    {
        if (text is not { Length: > 0 and <= LongestKept })
        {
            LuaText.Push(L, text);
            return;
        }

        int hash = text.Length + text[0] * 31 + text[text.Length / 2] * 17 + text[^1] * 7;
        ref var entry = ref entries[hash & (entries.Length - 1)];
        if (!ReferenceEquals(entry.Text, text))
        {
            entry.Text = text;
            entry.IsKept = false;
            LuaText.Push(L, text);
        }
        else if (entry.IsKept)
            lua_rawgeti(L, Registry, entry.Reference);
        else
            Keep(L, ref entry);
    }

    void Keep(nint L, ref Entry entry)
    {
        LuaText.Push(L, entry.Text);
        if (entry.Reference == 0)
            entry.Reference = host.KeepReference(L, -1);
        else
        {
            lua_pushvalue(L, -1);
            lua_rawseti(L, Registry, entry.Reference);
        }
        entry.IsKept = true;
    }
}
