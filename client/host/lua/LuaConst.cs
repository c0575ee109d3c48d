namespace Client;

/// <summary>Where scripts and their debugger would lie as plain files.</summary>
public static class LuaConst
{
    public const string osDir = "Android";
    public const bool openLuaSocket = true, openLuaDebugger = false, openZbsDebugger = true;

    public static string luaDir => Folders.Data + "/Lua";

    /// <summary>The scripts that scripting itself needs: the event tables and what they are made of.</summary>
    public static string bindingDir => Folders.Data + "/LuaBinding";

    public static string luaResDir => $"{Folders.Persistent}/{osDir}/Lua";
    public static string zbsDir => luaResDir + "/mobdebug/";
}
