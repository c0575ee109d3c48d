using Tests.Resources;

namespace Tests.Lua;

/// <summary>The client with code bundles that the test writes.</summary>
public abstract class CodeTest : ResourceTest
{
    /// <summary>The bundles that are opened at the start, with the scripts that scripting itself needs.</summary>
    protected static readonly string[] Always =
        ["lua", "lua.binding", "lua.common", "lua.logic", "lua.net", "lua.protocol", "lua.3rd", "lua.module"];

    protected static LuaManager Lua => LuaHelper.GetLuaManager()!;

    /// <summary>Packs scripts as the client expects them: encrypted, and named after their file.</summary>
    protected void PackCode(string head, params (string Name, string Code)[] scripts) =>
        Pack(head, [], [.. scripts.Select(script => (script.Name + ".lua.bytes", EncryptHelper.DesEncrypt(script.Code, BuildSettings.Identifier)))]);

    /// <summary>Fills the bundles that the test has not packed itself, and starts the scripts.</summary>
    protected void StartScripts(string main, params string[] packed)
    {
        PackCode("lua", ("Main", main), ("eventlib", Sources("eventlib")));
        PackCode("lua.binding", ("Base", Sources("Base")));
        foreach (string head in Always.Skip(2).Except(packed))
            PackCode(head);
        Start();
        Lua.InitLuaEnv();
        Lua.InitStart();
    }

    protected static object? Run(string code) => Lua.Lua!.Run(code)?[0];

    static string Sources(string script) => File.ReadAllText($"{Repository.Content}/scripts/{script}.lua");
}
