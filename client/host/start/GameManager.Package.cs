namespace Client;

// A new application package: the scripts decide, the phone's side downloads and installs.
public sealed partial class GameManager
{
    const string PackageInfoFile = "apkFileInfo.txt";
    const float PollPause = 0.1f;

    long m_newAPKLength;
    bool m_isHasNewClient, m_isDowning;
    string newClientApkName = "";
    Routine? polling;

    /// <summary>A newer application package exists, or is being downloaded.</summary>
    [LuaBound] public bool IsHasNewClient => m_isHasNewClient;

    /// <summary>
    /// Asks how large a file on the server is. For the package's own info file the function gets: bytes, the same for people,
    /// whether a whole copy is there already, whether one is being downloaded.
    /// </summary>
    [LuaBound]
    public void GetRemoteFileSize(string address, LuaFunction? func) => StartRoutine(AskRemoteFileSize(address, func));

    /// <summary>In bytes; 0 where there is no phone.</summary>
    [LuaBound]
    public long GetDownloadedFileSize(string fileName) => Activity.Call<long>("GetDownloadedApkSize", fileName);

    /// <summary>On a phone only: an application package that was downloaded.</summary>
    [LuaBound]
    public void DeleteDownloadedFile(string fileName) => Activity.Call("DeleteDownloadedFile", fileName);

    /// <summary>Downloads a new application package and installs it, on a phone.</summary>
    [LuaBound]
    public void ReqDownloadInstallApk(string address) => Activity.Call("DownloadAndInstallAPK", address, newClientApkName);

    /// <summary>From now on the scripts hear of the progress.</summary>
    [LuaBound]
    public void OnStartDownloadApk()
    {
        m_isHasNewClient = true;
        StopRoutine(polling);
        polling = StartRoutine(PollPackage());
    }

    /// <summary>What the update has found out: the version of the newer package, if there is one.</summary>
    internal void NoteNewPackage(ContentVersion? version)
    {
        m_isHasNewClient = version != null;
        if (version is { } newer)
            newClientApkName = $"vrek_{newer.Era}_{newer.Package}_{newer.Revision}.apk";
    }

    [ByName]
    public void OnDownloadApkComplete()
    {
        (m_isHasNewClient, m_isDowning) = (false, false);
        Util.CallMethod("Game.OnDownloadApkComplete");
    }

    [ByName]
    public void OnCancelInstallApk() => Util.CallMethod("Game.OnCancelInstallApk");

    static IMainActivity Activity => DeviceInfoManager.GetCurActivity();

    IEnumerator<object?> AskRemoteFileSize(string address, LuaFunction? func)
    {
        using (func)
        {
            var request = WebRequest.Get($"{address}?v={ContentUpdate.RequestStamp}", ContentUpdate.m_webReqTimeOut);
            yield return request;
            if (func == null)
                yield break;
            if (!request.HasSucceeded)
                func.Call(0, request.ErrorText);
            else if (!address.EndsWith(PackageInfoFile, StringComparison.Ordinal))
                func.Call(request.Bytes.Length, request.Text, false);
            else
                func.Call(m_newAPKLength = SizeIn(request.Text), InternalUtil.CountSize(m_newAPKLength), HasWholePackage(), m_isDowning);
        }
    }

    bool HasWholePackage()
    {
        m_isDowning = false;
        if (!Activity.Call<bool>("IsDownloadedApk", newClientApkName))
            return false;
        bool isWhole = GetDownloadedFileSize(newClientApkName) == m_newAPKLength;
        m_isDowning = Activity.Call<bool>("IsDowningApk");
        if (isWhole || m_isDowning)
            return isWhole;
        Util.Log("下载好的apk文件失效，准备删除:");
        DeleteDownloadedFile(newClientApkName);
        return false;
    }

    IEnumerator<object?> PollPackage()
    {
        while (true)
        {
            yield return new WaitSeconds(PollPause);
            if (!m_isHasNewClient)
                yield break;
            string[] parts = Activity.Call<string>("GetDownloadingApkProgress").Split(',');
            if (parts.Length < 2 || parts[1] == "-1")
                continue;
            long done = SizeIn(parts[0]), total = SizeIn(parts[1]);
            if (total <= 0 && m_newAPKLength > 0)
                total = m_newAPKLength;
            bool isComplete = m_isDowning && done == total && done > 0;
            Util.CallMethod("Game.UpdateDownloadApkProgres", parts[0], parts[1], InternalUtil.CountSize(done), InternalUtil.CountSize(total), isComplete);
            if (isComplete)
                OnDownloadApkComplete();
        }
    }

    static long SizeIn(string text) => long.TryParse(text.Replace("size=", "").Trim(), out long size) ? size : 0;
}
