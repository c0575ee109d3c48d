namespace Client;

/// <summary>Opens the code bundles of the content, each file once.</summary>
public sealed class LuaLoader : LuaFileUtils
{
    readonly Dictionary<string, Bundle> assetBundles = [];
    ResourceManager? m_resMgr;

    public LuaLoader() => beZip = AppConst.LuaBundleMode;

    ResourceManager resMgr => (m_resMgr = m_resMgr.OrNull() ?? LuaHelper.GetResManager())
        ?? throw new InvalidOperationException("There is no resource manager yet.");

    /// <summary>A bundle that cannot be had is logged, remembered as missing and not tried again.</summary>
    public void AddBundle(string name)
    {
        string path = "";
        Bundle? bundle = null;
        try
        {
            string fullName = resMgr.GetFullNameByHead(name) ?? throw new FileNotFoundException("the content does not list it");
            path = ABPathResolver.Instance.GetABSourceFilePath(fullName, false);
            bundle = Open(path);
        }
        catch (Exception error)
        {
            Util.LogError($"LuLoader.AdddBundle-->{name}  error:{error.Message}");
            Util.LogError($"LuLoader.AdddBundle-->IsEzist:{File.Exists(path)}   {path}");
            if (path != "")
                DamagedFiles.Tell(path);
        }
        AddSearchBundle(name.ToLowerInvariant(), bundle);
    }

    Bundle Open(string path)
    {
        if (!assetBundles.TryGetValue(path, out var bundle))
        {
            bundle = Bundle.Open(path, GameConst.packetNameDataLen) ?? throw new InvalidDataException("the file is no bundle");
            assetBundles.Add(path, bundle);
        }
        return bundle;
    }
}
