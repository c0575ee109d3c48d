namespace Client;

public static partial class LuaHelper
{
    /// <summary>The host's class of that name, with or without its namespace; nothing when there is none.</summary>
    [LuaBound]
    public static Type? GetType(string classname)
    {
        var classes = typeof(LuaHelper).Assembly;
        return classes.GetType(classname) ?? classes.GetType($"{nameof(Client)}.{classname}");
    }

    /// <summary>Calls a script function with bytes and lets go of it.</summary>
    [LuaBound]
    public static void OnCallLuaFunc(byte[] data, LuaFunction? func)
    {
        CallOnce(func, data);
        Util.LogWarning($"OnCallLuaFunc length:>>{data.Length}");
    }

    /// <summary>Calls a script function with a text and lets go of it.</summary>
    [LuaBound]
    public static void OnJsonCallFunc(string data, LuaFunction? func)
    {
        CallOnce(func, data);
        Util.LogWarning($"OnJsonCallback data:>>{data} lenght:>>{data.Length}");
    }

    static void CallOnce<T>(LuaFunction? function, T argument)
    {
        using (function)
            function?.Begin().With(argument).Run();
    }
}
