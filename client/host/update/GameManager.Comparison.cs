/*
 * Decides which content files have to be fetched before the download may start. OnUpdateResource
 * gets the server's list, with a few retries, and reads the cached list or else the packaged one.
 * Compare then fills waitDownloadDic, waitDownloadSize and m_contentFilesDict, which the download
 * works from, and deletes what the server no longer lists. If nothing but lists has changed, they
 * are stored and the game goes on; otherwise the total size is announced, and the download waits
 * for ClickContinueUpdate.
 */
namespace Client;

// Compares the server's list of files with the installed one, and queues what has changed.
public sealed partial class GameManager
{
    /// <summary>
    /// Counts the first request too: three failures are each followed by another try, the fourth
    /// shows the error box.
    /// </summary>
    const int MostRequests = 4;
    const float RetryPause = 0.5f;

    // download address → where it goes, and → its size; as the server lists them
    OrderedDictionary<string, string>? waitDownloadDic = [];
    Dictionary<string, int>? waitDownloadSize = [];
    /// <summary>
    /// By name, what is installed and what the server has. Checkpoints are written from it in this
    /// order.
    /// </summary>
    OrderedDictionary<string, ContentFileInfo>? m_contentFilesDict = [];
    string filesText = "";
    int downloadSize, m_resetReqCnt;

    [ByName]
    public void StartUpdateResource() => StartRoutine(OnUpdateResource());

    IEnumerator<object?> OnUpdateResource()
    {
        if (!AppConst.UpdateMode)
        {
            OnResourceInited();
            yield break;
        }
        Tell("UpdateMessage", "掌门,请稍等~正在检查客户端完整性...");
        string stamp = RequestStamp;
        var request = RequestFile(ListFile, stamp, m_webReqTimeOut);
        yield return request;
        // An answer without a single line of three fields is no list and counts as a failure, even
        // if the request succeeded.
        if (!request.HasSucceeded || !request.Text.Split('\n').Any(line => ContentLine.Read(line).FieldCount >= 3))
        {
            if (++m_resetReqCnt < MostRequests)
            {
                CallLater(nameof(StartUpdateResource), RetryPause);
                yield break;
            }
            m_resetReqCnt = 0;
            ShowNetErrorTip();
            yield break;
        }
        Directory.CreateDirectory(Util.DataPath);
        filesText = request.Text;
        var packaged = ReadPackaged(ListFile);
        yield return packaged;
        string cached = Util.DataPath + ListFile;
        // The cached list comes first because it may be a checkpoint that already names files
        // fetched before a break.
        string installed = File.Exists(cached) ? Files.ToText(File.ReadAllBytes(cached)) : TextOf(packaged);
        Compare(filesText, ContentLine.ReadAll(installed), ContentLine.ReadAll(TextOf(packaged)), stamp);
        // The download counts its own failures in the same field and has to start from zero.
        m_resetReqCnt = 0;
        if (waitDownloadDic!.Count == 0 || OnlyListsAreWaiting())
        {
            if (TryStore(StoreLists))
                OnResourceInited();
        }
        else
            Tell("UpdateSize", downloadSize);
    }

    /// <summary>
    /// Uses up installed: IsCurrent takes out each name it sees, and what remains at the end is
    /// deleted. The entries must therefore be copied into m_contentFilesDict before the server's
    /// lines are read.
    /// </summary>
    void Compare(string serverList, Dictionary<string, ContentLine> installed, Dictionary<string, ContentLine> packaged, string stamp)
    {
        foreach (var line in installed.Values)
        {
            // Each file is taken for current until its line from the server says otherwise.
            m_contentFilesDict![line.Name] = new ContentFileInfo
            {
                fileName = line.Name, md5 = line.Md5, remoteMd5 = line.Md5, size = line.Size, remoteSize = line.Size, isUpdateCom = true,
            };
        }
        string[] lines = serverList.Split('\n');
        Tell("UpdateCount", lines.Length.ToString());
        for (int i = 0; i < lines.Length; i++)
        {
            if (lines[i].Trim() == "")
                continue;
            Tell("UpdateProgress", (i + 1).ToString());
            if (ContentLine.Read(lines[i]) is { FieldCount: >= 3 } line && PathOf(line.Name) is { } path && !IsCurrent(line, path, installed, packaged))
                Queue(line, path, stamp);
        }
        foreach (string dropped in installed.Keys)
        {
            if (PathOf(dropped) is { } path)
                Util.DeleteFile(path);
            // Otherwise the next checkpoint would still list the deleted file.
            m_contentFilesDict!.Remove(dropped);
        }
    }

    /// <summary>Takes the line's name out of the installed ones, so that those the server dropped are left over.</summary>
    bool IsCurrent(ContentLine line, string path, Dictionary<string, ContentLine> installed, Dictionary<string, ContentLine> packaged)
    {
        bool wasInstalled = installed.Remove(line.Name);
        if (!m_contentFilesDict!.TryGetValue(line.Name, out var info))
        {
            // With md5 left empty, a checkpoint leaves the file out until it has been stored.
            m_contentFilesDict[line.Name] = new ContentFileInfo { fileName = line.Name, remoteMd5 = line.Md5, remoteSize = line.Size };
            return false;
        }
        // An installed line without a size is judged by MD5 alone. A server size that is no number
        // counts as 0, so an installed "120" then differs.
        if (wasInstalled && (info.md5 != line.Md5 || info.size != "" && info.size != SizeOf(line).ToString()))
        {
            (info.isUpdateCom, info.remoteMd5, info.remoteSize) = (false, line.Md5, line.Size);
            return false;
        }
        // the lists agree, so it is up to the file; without a cached one the packaged one serves
        var file = new FileInfo(path);
        // A cached file is judged by length only, without hashing it: 100 bytes where 120 are
        // listed means it is fetched again.
        return file.Exists ? file.Length == SizeOf(line) : packaged.TryGetValue(line.Name, out var inPackage) && inPackage.Md5 == line.Md5;
    }

    void Queue(ContentLine line, string path, string stamp)
    {
        string address = $"{AppConst.WebUrl}{line.Name}?v={stamp}";
        // A name listed twice gives the same address, so it is queued once and its size added
        // once.
        if (!waitDownloadDic!.TryAdd(address, path))
            return;
        waitDownloadSize![address] = SizeOf(line);
        downloadSize += SizeOf(line);
    }

    /// <summary>The bundle manifest and the version are no content.</summary>
    bool OnlyListsAreWaiting() => waitDownloadDic!.Count == 2 && waitDownloadDic.Keys.All(address =>
        address.Contains($"{AppConst.AssetDir}/{AppConst.AssetDir}") || address.Contains($"{AppConst.AssetDir}/{VersionFile}"));

    /// <summary>
    /// Text that is no number or exceeds the int range gives 0; MonoUpdate does not time a download
    /// of that size.
    /// </summary>
    static int SizeOf(ContentLine line) => int.TryParse(line.Size, out int size) ? size : 0;

    /// <summary>Where a listed file lies in the cache; nothing for a name that leads out of it.</summary>
    static string? PathOf(string name)
    {
        // Compare relies on this for both uses of a name: without a path, nothing is queued and
        // nothing is deleted.
        if (Folders.Inside(Util.DataPath, name) is { } path)
            return path;
        EngineLog.Error($"\"{name}\" in a list of files lies outside the content's folder and is left out");
        return null;
    }
}
