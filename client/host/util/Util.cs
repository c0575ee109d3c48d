using System.Text;

namespace Client;

/// <summary>
/// What the scripts ask of the host, and what host code of every folder shares; it keeps nothing itself. One file a topic:
/// here is what any game could use, in <c>facade/</c> what knows this one, its school, people and fights. Only members marked
/// for the scripts are theirs.
/// </summary>
[LuaBound]
public static partial class Util
{
    static Util()
    {
        Encoding.RegisterProvider(CodePagesEncodingProvider.Instance);
        Settings.Protect(GetKey("UserPassword"), GetKey("UserLoginSession"));
    }

    /// <summary>
    /// Calls what stands in the scripts under a name like "Game.OnInitOK"; nothing when there is none, or when it gave nothing back.
    /// Without arguments it is given one nil.
    /// </summary>
    public static object?[]? CallMethod(string name, params ReadOnlySpan<object?> arguments) =>
        LuaHelper.GetLuaManager()?.CallFunction(name, arguments.IsEmpty ? [null] : arguments);

    /// <summary>Milliseconds since 1970, by this machine's clock.</summary>
    [LuaBound]
    public static long GetTime() => (long)(Clock.UtcTime - DateTime.UnixEpoch).TotalMilliseconds;

    /// <summary>Seconds by the server's clock, which the scripts keep; 0 while they have none.</summary>
    public static int GetServerTime() => LuaHelper.GetLuaManager()?.Lua is { } lua && lua.Begin("ServerTime.GetTime", out var call)
        ? (int)Math.Round(call.Run<double>())
        : 0;
}
