namespace Client;

/// <summary>Where bundle files lie: in the writable cache, or else in the packaged content.</summary>
public class ABPathResolver
{
    public const string ABSaveDirName = "AssetBundles", DependFileName = "allDepends.txt";

    static ABPathResolver? instance;
    string? cacheFolder;

    static ABPathResolver() => App.OnReset(Destroy);

    public static ABPathResolver Instance => instance ??= new ABPathResolver();

    /// <summary>The cache folder, made when it is first asked for; without a last "/".</summary>
    public virtual string ABCacheDir => cacheFolder ??=
        Directory.CreateDirectory($"{Folders.Persistent}/{QVGlobalData.Instance.appName}/{ABSaveDirName}").FullName;

    public static void Destroy() => instance = null;

    /// <param name="forWWW">The packaged file, whether or not there is a cached one.</param>
    public string GetABSourceFilePath(string path, bool forWWW)
    {
        string cached = $"{Folders.Persistent}/{QVGlobalData.Instance.appName}/{ABSaveDirName}/{path}";
        return !forWWW && File.Exists(cached) ? cached : GameUtil.AppContentPath + path;
    }
}
