using System.Collections;

namespace Client;

public sealed partial class UpdatePanel
{
    const string VersionFile = "version.txt", VersionKey = "Version=";

    /// <summary>Looks after the cached content, then builds the view.</summary>
    public void CheckInit() => StartRoutine(CheckVersion());

    /// <summary>Content that an older program has fetched is thrown away when this one brings newer content.</summary>
    IEnumerator CheckVersion()
    {
        string cache = Util.DataPath, cached = cache + VersionFile;
        if (Device.IsPhone)
            Engine.Files.RemoveLeftovers(cache);
        Directory.CreateDirectory(cache);
        if (File.Exists(cached))
        {
            var read = LocalReader.Read(Util.AppContentPath() + VersionFile);
            yield return read;
            if (read.Result is byte[] bytes)
                Compare(Engine.Files.ToText(bytes).Replace(VersionKey, ""), cache);
        }
        LoadUpdateBG();
    }

    static void Compare(string packaged, string cache)
    {
        Util.Log("安装包版本：" + packaged);
        string text = File.ReadAllText(cache + VersionFile), present = text.Replace(VersionKey, "").Trim();
        if (present == "")
        {
            present = packaged;
            Util.WriteContentToFile(cache + VersionFile, packaged, isEncrypt: false);
        }
        Util.Log($"本地数据包版本：{present}   {text}");

        // a cached version that nobody can read is older than any other; without a packaged one nothing is deleted
        if (ContentVersion.Read(packaged) > ContentVersion.Read(present))
            Engine.Files.DeleteFolder(cache);
    }
}
