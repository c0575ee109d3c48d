namespace Client;

/// <summary>Owns the scripts.</summary>
[LuaBound]
public sealed partial class LuaManager : Manager
{
    internal LuaHost? lua;

    /// <summary>Calls a script function by its dotted name. Nothing when there is no such function or it returned no value.</summary>
    public object?[]? CallFunction(string name, params ReadOnlySpan<object?> arguments) =>
        lua?.Call(name, arguments.IsEmpty ? [null] : arguments);

    public void LuaGC() => lua?.CollectGarbage();
}
