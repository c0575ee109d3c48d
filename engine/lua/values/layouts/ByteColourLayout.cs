using Engine.Lua.Native;
using static Engine.Lua.Native.LuaApi;

namespace Engine.Lua;

/// <summary>Scripts know one kind of colour; where the host wants one of bytes, text such as "#ff8000" serves as well.</summary>
sealed class ByteColourLayout(Layout<Colour> colours) : Layout<Colour32>
{
    public override Layout Own => colours;

    public override void Push(nint L, Colour32 value) => colours.Push(L, value);

    public override int Return(nint L, Colour32 value) => colours.Return(L, value);

    public override bool TryRead(nint L, int index, out Colour32 value)
    {
        if (lua_type(L, index) == LuaType.String)
            return Colour32.TryParse(LuaText.Read(L, index), out value);
        bool isRead = colours.TryRead(L, index, out var colour);
        value = (Colour32)colour;
        return isRead;
    }
}
