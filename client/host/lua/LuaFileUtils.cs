using System.Text;

namespace Client;

/// <summary>Finds scripts by name: in code bundles, or as plain files while developing. The last one made is the current one.</summary>
public partial class LuaFileUtils : ILuaFileSource
{
    const string Extension = ".lua";

    protected static LuaFileUtils? instance;

    static LuaFileUtils() => App.OnReset(() => instance = null);

    public LuaFileUtils() => instance = this;

    public static LuaFileUtils Instance => instance ?? new LuaFileUtils();

    /// <summary>Scripts come from code bundles.</summary>
    public bool beZip;

    /// <summary>Patterns of paths; the script's name takes the place of the "?".</summary>
    protected List<string> searchPaths = [];

    /// <summary>By name in lower case. Nothing stands for a bundle that could not be opened.</summary>
    protected Dictionary<string, Bundle?> zipMap = [];

    public virtual byte[]? ReadFile(string name)
    {
        if (beZip)
            return ReadZipFile(name);
        string? path = FindFile(name);
        return File.Exists(path) ? File.ReadAllBytes(path) : null;
    }

    /// <summary>The path of a plain file; nothing when there is none.</summary>
    public string? FindFile(string name)
    {
        if (name == "")
            return "";
        if (Path.IsPathRooted(name))
            return name.EndsWith(Extension, StringComparison.Ordinal) ? name : name + Extension;
        return searchPaths.Select(pattern => pattern.Replace("?", WithoutEnding(name))).FirstOrDefault(File.Exists);
    }

    /// <summary>Where a script was looked for, for the error that says it was not found.</summary>
    public string FindFileError(string name)
    {
        if (Path.IsPathRooted(name))
            return $"\n\tno file '{FindFile(name)}'";
        var report = new StringBuilder();
        foreach (string pattern in searchPaths)
            report.Append($"\n\tno file '{pattern.Replace("?", WithoutEnding(name))}'");
        if (beZip)
        {
            string entry = EntryOf(name, out string key);
            report.Append($"\n\tno file '{entry}' in the bundle '{BundleOf(key, entry)}'");
        }
        return report.ToString();
    }

    string ILuaFileSource.DescribeSearch(string name) => FindFileError(name);

    /// <summary>False when the pattern is there already.</summary>
    public bool AddSearchPath(string pattern, bool front = false)
    {
        if (searchPaths.Contains(pattern))
            return false;
        searchPaths.Insert(front ? 0 : searchPaths.Count, pattern);
        return true;
    }

    public bool RemoveSearchPath(string pattern) => searchPaths.Remove(pattern);

    public void AddSearchBundle(string name, Bundle? bundle) => zipMap[name] = bundle;

    public static string GetOSDir() => LuaConst.osDir;

    public virtual void Dispose()
    {
        if (instance != this)
            return;
        instance = null;
        searchPaths.Clear();
        foreach (var bundle in zipMap.Values)
            bundle?.Unload(withObjects: true);
        zipMap.Clear();
    }

    static string WithoutEnding(string name) => name.EndsWith(Extension, StringComparison.Ordinal) ? name[..^Extension.Length] : name;
}
