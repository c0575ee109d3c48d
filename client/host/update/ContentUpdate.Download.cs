/*
 * Runs the download stage of an update as a routine, with MonoUpdate watching it from the side.
 * ClickContinueUpdate starts OnContinueUpdate, which takes the waiting files of plan through
 * request, check and Store and finally writes the lists. Both sides share downUwr, curDownSize and
 * the stall watch: the routine sets them for a file, and MonoUpdate aborts a request that stands
 * still. A failed file ends the routine, and GoOnAfterFailure either has a new one started after a
 * pause or gives up. plan must have been filled by the comparison first, otherwise the routine
 * ends at once.
 */
using System.Security.Cryptography;

namespace Client;

// Fetches what is new, one file at a time. Every third one a checkpoint is written, from which the next start goes on
// when this one is broken off.
public sealed partial class ContentUpdate
{
    const int FilesPerCheckpoint = 3, MostFailures = 2;
    const float StallTime = 5;

    int downedSize, curDownSize, storedFiles;
    WebRequest? downUwr;
    float m_downloadResProgressTime;
    long m_preDownloadResProgress;

    /// <param name="isResetUpdate">The download goes on after a failure.</param>
    public void ClickContinueUpdate(bool isResetUpdate)
    {
        Util.Log("ContineUpdate---->>>>" + isResetUpdate);
        StartRoutine(OnContinueUpdate(isResetUpdate));
    }

    [ByName]
    public void OnResetContinueUpdate() => ClickContinueUpdate(true);

    /// <summary>The update panel has shown the end of the update.</summary>
    public void UpdateComplete()
    {
        SdkMgr.SendAnalyticsTrack("update_finish", null, null, 0);
        Game.OnResourceInited();
    }

    /// <summary>Ends a download that has not moved for some seconds, and reports the progress of one that has.</summary>
    public override void MonoUpdate()
    {
        if (downUwr is not { IsDone: false } || curDownSize < 1 || isNetError)
            return;
        long received = downUwr.ReceivedBytes;
        // A change in the byte count starts the time again at this frame's share. With frames of 1
        // second and a count stuck at 100, the time runs 1, 2, 3, 4, 5, and the fifth frame
        // aborts.
        m_downloadResProgressTime = received == m_preDownloadResProgress ? m_downloadResProgressTime + Clock.Delta : Clock.Delta;
        m_preDownloadResProgress = received;
        if (m_downloadResProgressTime < StallTime)
        {
            Tell("UpdateProgress", ((int)(downUwr.Progress * curDownSize)).ToString());
            return;
        }
        ResetWatch();
        Util.LogWarning("下载热更资源超时::");
        // A size of 0 makes the check at the top return, so nothing is timed again until the next
        // file sets its size.
        curDownSize = 0;
        downUwr.Abort();
    }

    IEnumerator<object?> OnContinueUpdate(bool isResetUpdate)
    {
        if (plan is not { Waiting.Count: > 0 })
            yield break;
        // A retry keeps the sum so far, since the files already stored still count.
        if (!isResetUpdate)
        {
            downedSize = 0;
            SdkMgr.SendAnalyticsTrack("start_update", new() { ["update_res_size"] = InternalUtil.CountSize(plan.downloadSize) });
        }
        MessageTipPanel.CloseBox();
        Game.Panel?.ShowBtnFix(false);
        foreach (var (address, path, size) in plan.Waiting)
        {
            Tell("UpdateCount", downedSize.ToString());
            curDownSize = size;
            // The version file is counted but not fetched: StoreLists writes it from newVersion
            // after the rest, so an update broken off earlier leaves the old version in place.
            if (address.Contains($"{AppConst.AssetDir}/{VersionFile}"))
            {
                Tell("UpdateProgress", curDownSize.ToString());
                CountDownloaded(size);
                continue;
            }
            downUwr = WebRequest.Get(address);
            ResetWatch();
            yield return downUwr;
            // Both fields can change while the routine is suspended.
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
            CountDownloaded(size);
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
        string md5 = plan!.Md5Of(address);
        // Only 32 hexadecimal digits are taken for a sum; with other text, success of the request
        // is enough.
        bool isSum = md5.Length == 32 && md5.All(char.IsAsciiHexDigit);
        return request.HasSucceeded
            && (!isSum || Convert.ToHexString(MD5.HashData(request.Bytes)).Equals(md5, StringComparison.OrdinalIgnoreCase));
    }

    void Store(string address, string path, byte[] bytes)
    {
        // Replaced before plan hears of it, so a file that cannot be written is not reported as
        // finished.
        Files.Replace(path, bytes);
        m_resetReqCnt = 0;
        plan!.Finish(address);
        if (++storedFiles % FilesPerCheckpoint == 0)
            Write(Util.DataPath + ListFile, plan.ListNow());
    }

    void GoOnAfterFailure(string path)
    {
        Util.LogWarning($"Update Remote File fail,ready to start downloading again:{downUwr!.ErrorText}  {path}");
        downUwr = null;
        // Store sets the count back, so only failures in a row add up: the first brings a retry,
        // the second the error box.
        if (++m_resetReqCnt >= MostFailures)
            ShowNetErrorTip();
        else
            CallLater(nameof(OnResetContinueUpdate), RetryPause);
    }

    void CountDownloaded(int size)
    {
        downedSize += size;
        Tell("UpdateCount", downedSize.ToString());
    }

    void ResetWatch() => (m_downloadResProgressTime, m_preDownloadResProgress) = (0, 0);
}
