/*
 * Downloads the files that the comparison queued and makes them the installed content.
 * OnContinueUpdate walks through waitDownloadDic, checks each answer against the server's MD5, and
 * has Store replace the file and record it in downloadComList and m_contentFilesDict. MonoUpdate
 * runs beside it and aborts a request whose byte count stands still; the two meet in downUwr and
 * curDownSize. After a failure the routine ends, and a later one goes on with what is left. The
 * lists are written last, and UpdateComplete then lets the game go on.
 */
using System.Security.Cryptography;

namespace Client;

// Fetches what is new, one file at a time. Every third one a checkpoint is written, from which the next start goes on
// when this one is broken off.
public sealed partial class GameManager
{
    const int FilesPerCheckpoint = 3, MostFailures = 2;
    const float StallTime = 5;

    /// <summary>
    /// Addresses stored so far. It outlives a single routine, so a retry knows what to skip;
    /// OnDecodeVersion empties it together with downedSize.
    /// </summary>
    readonly List<string> downloadComList = [];
    int downedSize, curDownSize;
    WebRequest? downUwr;
    float m_downloadResProgressTime;
    long m_preDownloadResProgress;

    /// <param name="isResetUpdate">The download goes on after a failure.</param>
    public void ClickContinueUpdate(bool isResetUpdate)
    {
        Util.Log("ContineUpdate---->>>>" + isResetUpdate);
        StartRoutine(OnContinueUpdate(isResetUpdate));
    }

    /// <summary>
    /// GoOnAfterFailure hands this method to CallLater by name, so it has to work without
    /// arguments.
    /// </summary>
    [ByName]
    public void OnResetContinueUpdate() => ClickContinueUpdate(true);

    /// <summary>The update panel has shown the end of the update.</summary>
    public void UpdateComplete()
    {
        SdkMgr.SendAnalyticsTrack("update_finish", null, null, 0);
        OnResourceInited();
    }

    /// <summary>Ends a download that has not moved for some seconds, and reports the progress of one that has.</summary>
    public override void MonoUpdate()
    {
        // A file whose listed size is 0 is neither timed nor reported.
        if (downUwr is not { IsDone: false } || curDownSize < 1 || isNetError)
            return;
        long received = downUwr.ReceivedBytes;
        // Time adds up only while the byte count stays the same. After four seconds without a
        // byte, a single new one sets it back to the length of the current frame.
        m_downloadResProgressTime = received == m_preDownloadResProgress ? m_downloadResProgressTime + Clock.Delta : Clock.Delta;
        m_preDownloadResProgress = received;
        if (m_downloadResProgressTime < StallTime)
        {
            // Progress is told in bytes of the current file: 0.25 of 2000 gives 500.
            Tell("UpdateProgress", ((int)(downUwr.Progress * curDownSize)).ToString());
            return;
        }
        ResetWatch();
        Util.LogWarning("下载热更资源超时::");
        curDownSize = 0;
        downUwr.Abort();
    }

    IEnumerator<object?> OnContinueUpdate(bool isResetUpdate)
    {
        // Also ends here after ForgetUpdate, which sets the queue to null.
        if (waitDownloadDic is not { Count: > 0 })
            yield break;
        if (!isResetUpdate)
            SdkMgr.SendAnalyticsTrack("start_update", new() { ["update_res_size"] = InternalUtil.CountSize(downloadSize) });
        MessageTipPanel.CloseBox();
        updatePanel.OrNull()?.ShowBtnFix(false);
        // Works on a copy, since the queue may change while the routine waits for a request.
        foreach (var (address, path) in waitDownloadDic.ToArray())
        {
            Tell("UpdateCount", downedSize.ToString());
            curDownSize = waitDownloadSize!.GetValueOrDefault(address);
            // Not fetched, because StoreLists writes the version itself, but counted, because
            // downloadSize includes it.
            if (address.Contains($"{AppConst.AssetDir}/{VersionFile}"))
            {
                Tell("UpdateProgress", curDownSize.ToString());
                CountDownloaded(address);
                continue;
            }
            downUwr = WebRequest.Get(address);
            ResetWatch();
            yield return downUwr;
            // The state is checked again because other code ran during the wait.
            if (downUwr == null || isNetError)
                yield break;
            if (!IsWhole(downUwr, address))
            {
                GoOnAfterFailure(path);
                yield break;
            }
            Tell("UpdateProgress", curDownSize.ToString());
            if (!TryStore(() => Store(address, path, downUwr.Bytes)))
                yield break;
            CountDownloaded(address);
            downUwr = null;
        }
        if (!TryStore(StoreLists))
            yield break;
        yield return RoutineConst.WaitForFrame;
        downUwr = null;
        Tell("UpdateComplete", "更新完成,检查资源中，请稍后...");
    }

    /// <summary>An answer that is not the listed file, such as an error page, never takes the old file's place.</summary>
    bool IsWhole(WebRequest request, string address)
    {
        // remoteMd5 is the sum of the awaited file; md5 still describes the installed one.
        string md5 = m_contentFilesDict!.GetValueOrDefault(NameOf(address))?.remoteMd5 ?? "";
        bool isSum = md5.Length == 32 && md5.All(char.IsAsciiHexDigit);
        return request.HasSucceeded
            && (!isSum || Convert.ToHexString(MD5.HashData(request.Bytes)).Equals(md5, StringComparison.OrdinalIgnoreCase));
    }

    void Store(string address, string path, byte[] bytes)
    {
        Files.Replace(path, bytes);
        m_resetReqCnt = 0;
        downloadComList.Add(address);
        // From now on the file's line in a checkpoint carries the server's MD5 and size.
        if (m_contentFilesDict!.TryGetValue(NameOf(address), out var info))
            info.isUpdateCom = true;
        // The version is left alone here, so the next start compares again and finds the listed
        // files current. If the update breaks off after five files, the fourth and fifth are
        // fetched again.
        if (downloadComList.Count % FilesPerCheckpoint == 0)
            Write(Util.DataPath + ListFile, string.Concat(m_contentFilesDict.Values.Where(file => file.Line != null).Select(file => file.Line + "\n")));
    }

    void StoreLists()
    {
        if (filesText != "")
            Write(Util.DataPath + ListFile, filesText);
        // Written after the list: if the update stops between the two, the old version remains and
        // the next start compares once more.
        Write(Util.DataPath + VersionFile, newVersion);
    }

    /// <summary>Tells the player when something cannot be written. What was there before is still whole.</summary>
    static bool TryStore(Action store)
    {
        // Only failures of the file system are turned into a message; other exceptions pass
        // through to the caller. On false the callers stop, so the game does not go on with
        // half-stored content.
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

    void GoOnAfterFailure(string path)
    {
        Util.LogWarning($"Update Remote File fail,ready to start downloading again:{downUwr!.ErrorText}  {path}");
        downUwr = null;
        if (++m_resetReqCnt >= MostFailures)
        {
            m_resetReqCnt = 0;
            ShowNetErrorTip();
            return;
        }
        // Stored files leave the queue only here, so that the retry does not fetch them a second
        // time.
        foreach (string done in downloadComList)
            waitDownloadDic!.Remove(done);
        CallLater(nameof(OnResetContinueUpdate), RetryPause);
    }

    void CountDownloaded(string address)
    {
        downedSize += waitDownloadSize!.GetValueOrDefault(address);
        Tell("UpdateCount", downedSize.ToString());
    }

    /// <summary>
    /// A new request begins at zero bytes and must not inherit the time its predecessor stood
    /// still.
    /// </summary>
    void ResetWatch() => (m_downloadResProgressTime, m_preDownloadResProgress) = (0, 0);

    /// <summary>The name in the list of files that an address was made of.</summary>
    static string NameOf(string address) => address[AppConst.WebUrl.Length..address.LastIndexOf("?v=", StringComparison.Ordinal)];

    /// <summary>
    /// Meant for when no update is running: Compare and Store use the dictionaries without checking
    /// for null.
    /// </summary>
    void ForgetUpdate()
    {
        (waitDownloadDic, m_contentFilesDict, waitDownloadSize) = (null, null, null);
        (newVersion, filesText) = ("", "");
    }
}
