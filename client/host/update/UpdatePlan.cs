namespace Client;

/// <summary>What an update has to fetch: the server's list of files compared with the installed one.</summary>
/// <param name="stamp">Goes with every address.</param>
sealed class UpdatePlan(string stamp)
{
    const string Versioned = "?v=";

    readonly OrderedDictionary<string, ContentFileInfo> m_contentFilesDict = [];
    readonly OrderedDictionary<string, WaitingFile> waitDownloadDic = [];

    /// <summary>A file that the device has or will have: as it lies there, and as the server lists it.</summary>
    sealed class ContentFileInfo
    {
        public string md5 = "", size = "";
        public required string remoteMd5, remoteSize;

        /// <summary>The installed copy is current.</summary>
        public bool isUpdateCom;
    }

    /// <summary>A file that is still to come: from where, to which path, and of which size.</summary>
    public readonly record struct WaitingFile(string Address, string Path, int Size);

    /// <summary>In the server's order.</summary>
    public IReadOnlyList<WaitingFile> Waiting => [.. waitDownloadDic.Values];

    /// <summary>Of all that was found to be new, in bytes.</summary>
    public int downloadSize { get; private set; }

    /// <summary>Nothing but the bundle manifest and the version, which are no content.</summary>
    public bool IsEmpty => waitDownloadDic.Count == 0 || waitDownloadDic.Count == 2 && waitDownloadDic.Keys.All(address =>
        address.Contains($"{AppConst.AssetDir}/{AppConst.AssetDir}") || address.Contains($"{AppConst.AssetDir}/{ContentUpdate.VersionFile}"));

    /// <summary>Files that the server has dropped are deleted.</summary>
    /// <param name="show">Called with the number of each line.</param>
    public void Compare(string[] served, Dictionary<string, ContentLine> installed, Dictionary<string, ContentLine> packaged, Action<int> show)
    {
        foreach (var line in installed.Values)
            m_contentFilesDict[line.Name] = new ContentFileInfo { md5 = line.Md5, size = line.Size, remoteMd5 = line.Md5, remoteSize = line.Size, isUpdateCom = true };
        for (int i = 0; i < served.Length; i++)
        {
            if (served[i].Trim() == "")
                continue;
            show(i + 1);
            if (ContentLine.Read(served[i]) is { FieldCount: >= 3 } line && PathOf(line.Name) is { } path && !IsCurrent(line, path, installed, packaged))
                Await(line, path);
        }
        foreach (string dropped in installed.Keys)
        {
            if (PathOf(dropped) is { } path)
                Util.DeleteFile(path);
            m_contentFilesDict.Remove(dropped);
        }
    }

    /// <summary>The MD5 that the server lists for what lies at an address.</summary>
    public string Md5Of(string address) => m_contentFilesDict.GetValueOrDefault(NameOf(address))?.remoteMd5 ?? "";

    /// <summary>It has come and is stored.</summary>
    public void Finish(string address)
    {
        waitDownloadDic.Remove(address);
        if (m_contentFilesDict.TryGetValue(NameOf(address), out var file))
            file.isUpdateCom = true;
    }

    /// <summary>The list of files as they lie on the device now. One that is new and has not come yet is left out.</summary>
    public string ListNow() => string.Concat(m_contentFilesDict.Where(file => file.Value.isUpdateCom || file.Value.md5 != "").Select(file =>
        file.Value.isUpdateCom ? $"{file.Key}|{file.Value.remoteMd5}|{file.Value.remoteSize}\n" : $"{file.Key}|{file.Value.md5}|{file.Value.size}\n"));

    /// <summary>Takes the line's name out of the installed ones, so that those the server dropped are left over.</summary>
    bool IsCurrent(ContentLine line, string path, Dictionary<string, ContentLine> installed, Dictionary<string, ContentLine> packaged)
    {
        bool wasInstalled = installed.Remove(line.Name);
        if (!m_contentFilesDict.TryGetValue(line.Name, out var file))
        {
            m_contentFilesDict[line.Name] = new ContentFileInfo { remoteMd5 = line.Md5, remoteSize = line.Size };
            return false;
        }
        if (wasInstalled && (file.md5 != line.Md5 || file.size != "" && file.size != SizeOf(line).ToString()))
        {
            (file.isUpdateCom, file.remoteMd5, file.remoteSize) = (false, line.Md5, line.Size);
            return false;
        }
        // the lists agree, so it is up to the file; without a cached one the packaged one serves
        var cached = new FileInfo(path);
        return cached.Exists ? cached.Length == SizeOf(line) : packaged.TryGetValue(line.Name, out var inPackage) && inPackage.Md5 == line.Md5;
    }

    void Await(ContentLine line, string path)
    {
        string address = $"{AppConst.WebUrl}{line.Name}{Versioned}{stamp}";
        if (waitDownloadDic.TryAdd(address, new WaitingFile(address, path, SizeOf(line))))
            downloadSize += SizeOf(line);
    }

    static int SizeOf(ContentLine line) => int.TryParse(line.Size, out int size) ? size : 0;

    /// <summary>Where a listed file lies in the cache; nothing for a name that leads out of it.</summary>
    static string? PathOf(string name)
    {
        if (Folders.Inside(Util.DataPath, name) is { } path)
            return path;
        EngineLog.Error($"\"{name}\" in a list of files lies outside the content's folder and is left out");
        return null;
    }

    /// <summary>The name in the list of files that an address was made of.</summary>
    static string NameOf(string address) => address[AppConst.WebUrl.Length..address.LastIndexOf(Versioned, StringComparison.Ordinal)];
}
