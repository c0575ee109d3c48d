using System.Globalization;
using System.Text;

namespace Client;

// Compares the version of the installed content with the update server's.
public sealed partial class GameManager
{
    const int m_webReqTimeOut = 10, FirstNetworkUseTimeOut = 30;
    const string VersionFile = "version.txt", ListFile = "files.txt", NetworkAllowed = "NETWORK_AUTHOR", HideBar = "hideBar";

    bool m_isHasNewClient, isNetError;
    string newClientApkName = "";

    /// <summary>A newer application package exists, or is being downloaded.</summary>
    [LuaBound] public bool IsHasNewClient => m_isHasNewClient;

    /// <summary>Keeps caches on the way from answering. The pattern is the server's: it has the minute where the month belongs.</summary>
    static string RequestStamp => Clock.LocalTime.ToString("yyyymmddhhmmss", CultureInfo.InvariantCulture);

    /// <summary>Asks the server for its version. The function gets: newer content?, newer application package? Nothing is changed.</summary>
    [LuaBound]
    public void CheckNewResVersion(LuaFunction func) => StartRoutine(CheckVersionForScripts(func));

    IEnumerator<object?> OnDecodeVersion()
    {
        // on this platform the first request of all makes the system ask the player, who may take his time
        bool isFirstUse = AppConst.PlatformName == "IOS/" && Util.GetInt(NetworkAllowed) == 0;
        var request = RequestFile(VersionFile, RequestStamp, isFirstUse ? FirstNetworkUseTimeOut : m_webReqTimeOut);
        yield return request;
        var server = ContentVersion.Read(request.Text);
        if (!request.HasSucceeded || server == ContentVersion.None)
        {
            Util.LogWarning($"download version.txt fail:{request.ErrorText}  {AppConst.WebUrl}");
            if (isFirstUse)
                OfferRetry();
            else
                ShowNetErrorTip();
            yield break;
        }
        if (updatePanel.IsAlive() && request.Text.Split('\n').ElementAtOrDefault(1) == HideBar)
            updatePanel.isHideBar = true;
        Util.SetInt(NetworkAllowed, 1);
        newVersion = ContentVersion.TextOf(request.Text);

        var packaged = ReadPackaged(VersionFile);
        yield return packaged;
        string installedText = ChooseInstalled(TextOf(packaged));
        (m_isHasNewClient, downedSize) = (false, 0);
        downloadComList.Clear();
        Decide(installedText, server);
    }

    /// <summary>
    /// The version text of the content in use. Cached content that is older than what came with the application is thrown away.
    /// </summary>
    string ChooseInstalled(string packaged)
    {
        string path = Util.DataPath + VersionFile;
        Directory.CreateDirectory(Util.DataPath);
        if (!File.Exists(path))
        {
            Guard.Run("The packaged version could not be noted in the cache", () => Write(path, packaged));
            return packaged;
        }
        string cached = Files.ToText(File.ReadAllBytes(path));
        if (!(ContentVersion.Read(packaged) > ContentVersion.Read(cached)))
            return cached;
        Files.DeleteFolder(Util.DataPath);
        return packaged;
    }

    void Decide(string installedText, ContentVersion server)
    {
        var installed = ContentVersion.Read(installedText);
        bool isNewPackage = installed.Package < server.Package;
        if (!(installed < server))
        {
            OnResourceInited();
            return;
        }
        SdkMgr.SendAnalyticsTrack("check_need_update", new Dictionary<string, object?>
        {
            ["big_version_update"] = isNewPackage,
            ["old_version"] = ContentVersion.TextOf(installedText),
            ["new_version"] = newVersion,
        });
        if (isNewPackage)
        {
            NoteNewPackage(server);
            OnResourceInited();
        }
        else
        {
            StartRoutine(OnUpdateResource());
        }
    }

    void OfferRetry()
    {
        isNetError = true;
        MessageTipPanel.ShowBox("网络异常，请重试", () =>
        {
            isNetError = false;
            StartRoutine(OnDecodeVersion());
        }, null, "提示", MessageState.Sure, "重 试", "取 消");
    }

    void NoteNewPackage(ContentVersion server)
    {
        m_isHasNewClient = true;
        newClientApkName = $"vrek_{server.Era}_{server.Package}_{server.Revision}.apk";
    }

    IEnumerator<object?> CheckVersionForScripts(LuaFunction func)
    {
        using (func)
        {
            var request = RequestFile(VersionFile, RequestStamp, m_webReqTimeOut);
            yield return request;
            var server = ContentVersion.Read(request.Text);
            if (!request.HasSucceeded || server == ContentVersion.None)
            {
                func.Call(false, false);
                yield break;
            }
            newVersion = ContentVersion.TextOf(request.Text);
            string cached = Util.DataPath + VersionFile;
            var read = File.Exists(cached) ? LocalReader.Read(cached) : ReadPackaged(VersionFile);
            yield return read;
            var installed = ContentVersion.Read(TextOf(read));
            if (installed.Package < server.Package)
                NoteNewPackage(server);
            func.Call(installed.Package == server.Package && installed.Revision < server.Revision, m_isHasNewClient);
        }
    }

    static WebRequest RequestFile(string name, string stamp, float timeOut) =>
        WebRequest.Get($"{AppConst.WebUrl}{name}?v={stamp}", timeOut);

    static Operation ReadPackaged(string name) => LocalReader.Read(Util.AppContentPath() + name);

    static string TextOf(Operation read) => read.Result is byte[] bytes ? Files.ToText(bytes) : "";

    /// <summary>With the mark that tells readers it is UTF-8.</summary>
    static void Write(string path, string text) => Files.Replace(path, [.. Encoding.UTF8.Preamble, .. Encoding.UTF8.GetBytes(text)]);
}
