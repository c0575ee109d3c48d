namespace Client;

/// <summary>
/// Loads the bundles that its bundle needs, then the bundle itself: from the cache, or from the packaged content, which is
/// copied into the cache first. A needed bundle that fails holds nobody up.
/// </summary>
public class MobileABLoader(QVResourceMgr manager) : ABLoader(manager)
{
    int currentLoadingDepCount;
    bool hasError;
    Bundle? assetBundle;
    string abCacheFile = "", abSourceFile = "";

    public override void Start()
    {
        if (hasError)
        {
            Error();
            return;
        }
        switch (loadState)
        {
            case E_ABLoadState.Error:
                Error();
                break;
            case E_ABLoadState.Complete:
                Complete();
                break;
            case E_ABLoadState.None:
                loadState = E_ABLoadState.Loading;
                LoadDepends();
                break;
        }
    }

    public override void LoadAB()
    {
        abCacheFile = $"{ABPathResolver.Instance.ABCacheDir}/{abName}";
        abSourceFile = ABPathResolver.Instance.GetABSourceFilePath(abName!, true);
        var cached = new FileInfo(abCacheFile);
        if (cached is { Exists: true, Length: 0 })
        {
            cached.Delete();
            cached.Refresh();
        }
        if (!cached.Exists)
            AsyncLoadFromPackage();
        else if (isAsyncLoad)
            AsyncLoadFromCacheFile();
        else
            LoadFromCacheFile();
    }

    public override void Complete()
    {
        loadState = E_ABLoadState.Complete;
        if (abInfo == null)
        {
            abInfo = resourceMgr!.CreateABInfo(this, null, assetBundle);
            foreach (var needed in dependLoaders ?? [])
                abInfo.AddDependency(needed.abInfo);
        }
        abInfo.onUnloaded = OnABUnload;
        abInfo.Update(this, assetBundle);
        assetBundle = null;
        base.Complete();
    }

    public override void Error()
    {
        hasError = true;
        loadState = E_ABLoadState.Error;
        assetBundle = null;
        base.Error();
    }

    protected virtual void LoadFromCacheFile()
    {
        if (Bundle.Open(abCacheFile, GameConst.packetNameDataLen) is { } bundle)
            Finish(bundle);
        else
            Renew($"MobileABLoader.LoadFromCacheFile-->The ab cache file not cound find:{abCacheFile}   {loadState}");
    }

    protected virtual void AsyncLoadFromCacheFile() => OpenFile(abCacheFile,
        () => Renew($"MobileABLoader.AsyncLoadFromCacheFile-->The ab cache file not cound find:{abCacheFile}"));

    protected virtual void LoadFromPackage()
    {
        if (!LocalReader.TryRead(abSourceFile, out byte[] bytes, out _))
        {
            Fail($"MobileABLoader.LoadFromPackage-->The ab source file not cound find:{abSourceFile}");
            return;
        }
        Files.Replace(abCacheFile, bytes);
        LoadFromCacheFile();
    }

    protected virtual void AsyncLoadFromPackage() => LocalReader.Copy(abSourceFile, abCacheFile).Completed += copied =>
    {
        if (resourceMgr!.TryGetLoadedAB(abName!)?.assetBundle is { } loaded)
            Finish(loaded);
        else if (copied.Error != null) // there may be no room for a copy
            OpenFile(abSourceFile, () => Fail($"MobileABLoader.AsyncLoadFromPackage-->The ab source file not cound find:{abSourceFile}"));
        else
            OpenFile(abCacheFile, () =>
            {
                File.Delete(abCacheFile);
                Fail($"MobileABLoader.AsyncLoadFromPackage-->The ab source file is no bundle:{abSourceFile}");
            });
    };

    void LoadDepends()
    {
        if (dependLoaders == null)
        {
            dependLoaders = [.. (abManifest?.dependencies ?? []).Select(name => resourceMgr!.CreateLoaderByFullName(name, isAsyncLoad))];
            RefreshPrority();
        }
        // counts this loop as well, so that the loader moves on once, however many are done meanwhile
        currentLoadingDepCount = dependLoaders.Length + 1;
        foreach (var needed in dependLoaders)
        {
            if (needed.IsComplete)
            {
                needed.abInfo?.ResetLifeTime(); // or a change of scenes could take it before this bundle holds it
                currentLoadingDepCount--;
                continue;
            }
            needed.onLoadComplete += OnDepComplete;
            needed.Start();
        }
        OnDepComplete(null, [], null);
    }

    void OnDepComplete(ABInfo? record, List<LoadRequest> requests, object?[]? values)
    {
        if (--currentLoadingDepCount == 0)
            LoadAB();
    }

    void OpenFile(string path, Action failed) => Bundle.OpenAsync(path, GameConst.packetNameDataLen).Completed += opened =>
    {
        if (opened.Result is Bundle bundle)
            Finish(bundle);
        else
            failed();
    };

    /// <summary>A damaged copy is made anew. On a phone it may be what an update brought, and only a repair fetches it again.</summary>
    void Renew(string reason)
    {
        if (Device.IsPhone)
        {
            Fail(reason);
            return;
        }
        File.Delete(abCacheFile);
        AsyncLoadFromPackage();
    }

    void Finish(Bundle bundle)
    {
        if (resourceMgr.IsAlive())
        {
            assetBundle = bundle;
            Complete();
        }
        else
        {
            bundle.Unload(withObjects: true);
            Error();
        }
    }

    void Fail(string reason)
    {
        LogUtil.LogError(reason);
        DamagedFiles.Tell(abName!);
        Error();
    }

    /// <summary>Whoever waits meanwhile gets the bundle anew.</summary>
    void OnABUnload(ABInfo record)
    {
        abInfo = null;
        Prority = 0;
        loadState = E_ABLoadState.None;
        dependLoaders = null;
        if (loadCallbackList.Count == 0)
            Dispose();
    }
}

/// <summary>Stands for a bundle that the dependency list does not know: it has failed from the start.</summary>
public sealed class MissABLoader : MobileABLoader
{
    public MissABLoader(QVResourceMgr manager) : base(manager) => Error();
}

public class IOSABLoader(QVResourceMgr manager) : MobileABLoader(manager);
