namespace Client;

static partial class Util
{
    /// <summary>
    /// Calls a script function by its dotted name; nothing when there is no such function or it returned no value.
    /// Without arguments it is given one nil.
    /// </summary>
    public static object?[]? CallMethod(string name, params ReadOnlySpan<object?> arguments) =>
        LuaHelper.GetLuaManager()?.CallFunction(name, arguments.IsEmpty ? [null] : arguments);
}
