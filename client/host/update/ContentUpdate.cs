using System.Globalization;
using System.Text;

namespace Client;

/// <summary>
/// Brings the content of a phone up to date while the game starts: asks the server for its version, compares the lists of files
/// (<see cref="UpdatePlan"/>), and fetches what is new. The update panel hears how far it is.
/// </summary>
public sealed partial class ContentUpdate : Base
{
    internal const int m_webReqTimeOut = 10;
    internal const string VersionFile = "version.txt";

    const int FirstNetworkUseTimeOut = 30, MostRequests = 4;
    const float RetryPause = 0.5f;
    const string ListFile = "files.txt", NetworkAllowed = "NETWORK_AUTHOR", HideBar = "hideBar";

    UpdatePlan? plan;
    string filesText = "";
    int m_resetReqCnt;
    bool isNetError;

    /// <summary>The server's, once it has been asked: "1.0.2".</summary>
    public string newVersion { get; private set; } = "";

    GameManager Game => Object.Get<GameManager>()!;

    /// <summary>Keeps caches on the way from answering. The pattern is the server's: it has the minute where the month belongs.</summary>
    internal static string RequestStamp => Clock.LocalTime.ToString("yyyymmddhhmmss", CultureInfo.InvariantCulture);

    public void Begin() => StartRoutine(OnDecodeVersion());

    /// <summary>The scripts drive the game now.</summary>
    public void Forget() => (plan, newVersion, filesText) = (null, "", "");

    public void CheckNewResVersion(LuaFunction func) => StartRoutine(CheckVersionForScripts(func));

    [ByName]
    public void StartUpdateResource() => StartRoutine(OnUpdateResource());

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
        if (request.Text.Split('\n').ElementAtOrDefault(1) == HideBar)
            Game.Panel?.isHideBar = true;
        Util.SetInt(NetworkAllowed, 1);
        newVersion = ContentVersion.TextOf(request.Text);

        var packaged = ReadPackaged(VersionFile);
        yield return packaged;
        string installedText = ChooseInstalled(TextOf(packaged));
        Game.NoteNewPackage(null);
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
            Game.OnResourceInited();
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
            Game.NoteNewPackage(server);
            Game.OnResourceInited();
        }
        else
        {
            StartRoutine(OnUpdateResource());
        }
    }

    IEnumerator<object?> OnUpdateResource()
    {
        Tell("UpdateMessage", "掌门,请稍等~正在检查客户端完整性...");
        string stamp = RequestStamp;
        var request = RequestFile(ListFile, stamp, m_webReqTimeOut);
        yield return request;
        if (!request.HasSucceeded || !request.Text.Split('\n').Any(line => ContentLine.Read(line).FieldCount >= 3))
        {
            if (++m_resetReqCnt < MostRequests)
            {
                CallLater(nameof(StartUpdateResource), RetryPause);
                yield break;
            }
            ShowNetErrorTip();
            yield break;
        }
        Directory.CreateDirectory(Util.DataPath);
        filesText = request.Text;
        var packaged = ReadPackaged(ListFile);
        yield return packaged;
        string cached = Util.DataPath + ListFile;
        string installed = File.Exists(cached) ? Files.ToText(File.ReadAllBytes(cached)) : TextOf(packaged);
        string[] served = filesText.Split('\n');
        Tell("UpdateCount", served.Length.ToString());
        plan = new UpdatePlan(stamp);
        plan.Compare(served, ContentLine.ReadAll(installed), ContentLine.ReadAll(TextOf(packaged)), line => Tell("UpdateProgress", line.ToString()));
        m_resetReqCnt = 0;
        if (!plan.IsEmpty)
            Tell("UpdateSize", plan.downloadSize);
        else if (TryStore(StoreLists))
            Game.OnResourceInited();
    }

    /// <summary>The network does not serve: all that is left to the player is to leave.</summary>
    void ShowNetErrorTip()
    {
        (isNetError, m_resetReqCnt) = (true, 0);
        MessageTipPanel.ShowBox("网络连接不稳定,请检查网络连接设置后，再重新尝试", Util.QuitGame, null, "提示", MessageState.Sure, "确 定", "取 消");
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
                Game.NoteNewPackage(server);
            func.Call(installed.Package == server.Package && installed.Revision < server.Revision, Game.IsHasNewClient);
        }
    }

    void StoreLists()
    {
        if (filesText != "")
            Write(Util.DataPath + ListFile, filesText);
        Write(Util.DataPath + VersionFile, newVersion);
    }

    /// <summary>Tells the player when something cannot be written. What was there before is still whole.</summary>
    static bool TryStore(Action store)
    {
        try
        {
            store();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LogUtil.LogError("GameManager.OnContinueUpdate:更新失败，是否磁盘空间不足." + error.Message);
            MessageTipPanel.ShowBox("手机存储空间不足,请做出调整后重新尝试.", Util.QuitGame, null, "更新提示", MessageState.Sure, "确 定", "取 消");
            return false;
        }
    }

    void Tell(string name, object body) => facade.Send(name, body);

    static WebRequest RequestFile(string name, string stamp, float timeOut) =>
        WebRequest.Get($"{AppConst.WebUrl}{name}?v={stamp}", timeOut);

    static Operation ReadPackaged(string name) => LocalReader.Read(Util.AppContentPath() + name);

    static string TextOf(Operation read) => read.Result is byte[] bytes ? Files.ToText(bytes) : "";

    /// <summary>With the mark that tells readers it is UTF-8.</summary>
    static void Write(string path, string text) => Files.Replace(path, [.. Encoding.UTF8.Preamble, .. Encoding.UTF8.GetBytes(text)]);
}
