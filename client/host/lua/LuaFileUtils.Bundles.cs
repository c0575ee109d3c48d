namespace Client;

/// <summary>Which code bundle a script lies in, and how it is read from there.</summary>
public partial class LuaFileUtils
{
    const string Ending = ".lua.bytes";

    /// <summary>Each is one bundle with all that lies below it. The first name that a path contains decides.</summary>
    static readonly string[] SharedFolders = ["net", "logic", "3rd", "module", "common", "protocol"];

    /// <summary>Root files that are in the bundle "lua"; all others belong to the binding.</summary>
    static readonly string[] RootFiles = ["eventlib.lua", "events.lua", "Main.lua", "mobdebug.lua", "luaHotUpdate.lua", "hotupdateFileList.lua"];

    byte[]? ReadZipFile(string name)
    {
        string entry = EntryOf(name, out string key), bundleName = BundleOf(key, entry);
        if (IsLoadedOnDemand(key) && !zipMap.ContainsKey(bundleName))
            LuaHelper.GetLuaManager()?.AddLuaBundle(bundleName);
        if (zipMap.GetValueOrDefault(bundleName) is not { } bundle)
        {
            Util.LogWarning($"LuaFileUtil.ReadZipFile:no found  AssetBundle. file:{entry}  bundleName:{bundleName}");
            return null;
        }
        if (bundle.Load<TextAsset>(entry[..^".bytes".Length]) is not { } text)
            return null;
        byte[]? script = EncryptHelper.DesDecryptToBytes(text.Text, GameConst.AppPackageName);
        Assets.Release(text);
        return script;
    }

    /// <summary>The name of the file in its bundle, and the folder as "lua_a_b".</summary>
    static string EntryOf(string name, out string key)
    {
        int slash = name.LastIndexOf('/');
        key = slash > 0 ? "lua_" + name[..slash].ToLowerInvariant().Replace('/', '_') : "lua";
        return WithoutEnding(slash > 0 ? name[(slash + 1)..] : name) + Ending;
    }

    static bool IsLoadedOnDemand(string key) => key.Contains("lua_ui") || key.Contains("lua_tables");

    static string BundleOf(string key, string entry)
    {
        if (key.Contains("lua_ui"))
        {
            // each window has a bundle, named after its last folder; "ui." goes wherever it stands
            string name = key.Replace('_', '.').Replace("ui.", "");
            string[] parts = name.Split('.');
            return parts.Length > 2 ? "lua." + parts[^1] : name;
        }
        if (SharedFolders.FirstOrDefault(folder => key.Contains("lua_" + folder)) is { } known)
            return "lua." + known;
        if (key == "lua" && RootFiles.Any(file => entry.StartsWith(file, StringComparison.Ordinal)))
            return "lua";
        return key.Contains("lua_tables") ? "lua." + entry.ToLowerInvariant().Replace(Ending, "") : "lua.binding";
    }
}
