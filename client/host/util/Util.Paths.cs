namespace Client;

static partial class Util
{
    /// <summary>The folder of the content in use: on a phone the writable cache, elsewhere the packaged one. Ends in "/".</summary>
    [LuaBound]
    public static string DataPath => Device.IsPhone
        ? $"{Folders.Persistent}/{AppConst.AppName}/{ABPathResolver.ABSaveDirName}/"
        : $"{Folders.Packaged}/{ABPathResolver.ABSaveDirName}/";

    /// <summary>The folder of the content that came with the program. Ends in "/".</summary>
    [LuaBound]
    public static string AppContentPath() => GameUtil.AppContentPath;

    public static string AppContentRelativePath => GameUtil.AppContentPath;

    /// <summary>The address of the content folder for the web loader.</summary>
    [LuaBound]
    public static string GetRelativePath() => Device.Kind switch
    {
        DeviceKind.Editor => $"file://{Environment.CurrentDirectory.Replace('\\', '/')}/Assets/{AppConst.AssetDir}/",
        DeviceKind.Desktop => $"file://{Folders.Packaged}/",
        _ => "file:///" + DataPath,
    };

    /// <summary>The file of a bundle: what an update has brought, or else what came with the program.</summary>
    [LuaBound]
    public static string GetAssetBundlePath(string name)
    {
        string file = name.ToLowerInvariant();
        return File.Exists(DataPath + file) ? DataPath + file : $"{Folders.Packaged}/{file}";
    }

    /// <summary>The same as an address for the web loader.</summary>
    [LuaBound]
    public static string GetAssetBundlePathByWWW(string name)
    {
        if (File.Exists(DataPath + name))
            return GetRelativePath() + name;
        return Device.IsPhone ? $"jar:file://{Folders.Data}!/assets/{name}" : $"file://{Folders.Packaged}/{name}";
    }
}
