namespace Engine.Lua;

/// <summary>A coroutine of the scripts.</summary>
public sealed class LuaThread : LuaReference
{
    internal LuaThread(LuaHost host, int reference) : base(host, reference) { }
}
