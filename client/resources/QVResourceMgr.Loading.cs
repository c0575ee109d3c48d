namespace Client;

// Requests. What can be loaded later waits for the next frame, where all new loads start together.
public sealed partial class QVResourceMgr
{
    public bool IsCurrentLoading => loads.IsBusy;

    public void LoadAudio(string head, string asset, Action<EngineObject?>? callback) => LoadAsset(head, asset, callback, E_LoadABAssetType.Audio);

    public void LoadPrefab(string head, string asset, Action<EngineObject?>? callback) => LoadAsset(head, asset, callback, E_LoadABAssetType.Prefab);

    public void LoadTexture(string head, string asset, Action<EngineObject?>? callback) => LoadAsset(head, asset, callback, E_LoadABAssetType.Texture);

    public void LoadMaterial(string head, string asset, Action<EngineObject?>? callback) => LoadAsset(head, asset, callback, E_LoadABAssetType.Material);

    public void LoadAudioAsync(string head, string asset, Action<EngineObject?>? callback) => LoadAssetAsync(head, asset, callback, E_LoadABAssetType.Audio);

    public void LoadPrefabAsync(string head, string asset, Action<EngineObject?>? callback) => LoadAssetAsync(head, asset, callback, E_LoadABAssetType.Prefab);

    /// <summary>Answers inside the call when the bundle and what it needs are loaded, or can be opened from the cache.</summary>
    public void LoadAsset(string head, string asset, Action<EngineObject?>? callback, E_LoadABAssetType type) =>
        Load(head, new LoadRequest(asset, type, false, callback));

    /// <summary>Answers on a later frame.</summary>
    public void LoadAssetAsync(string head, string asset, Action<EngineObject?>? callback, E_LoadABAssetType type) =>
        Load(head, new LoadRequest(asset, type, true, callback));

    public void Load(string head, LoadRequest request)
    {
        var loader = CreateLoader(head, request.AssetName);
        if (loader == null)
        {
            LogUtil.LogWarning(request.IsAsync
                ? $"QVResourceMgr.LoadPrefab:Not Found ab.{head}   assetName:{request.AssetName}"
                : $"QVResourceMgr.LoadAsset:Not Found ab.{head}   {request.AssetName}");
            if (request.IsAsync)
                App.Post(request.Fail);
            else
                request.Fail();
            return;
        }
        Prepare(loader, request, OnLoadAssetComplete);
        if (request.IsAsync)
        {
            Wait(loader);
            return;
        }
        loads.Start(loader);
    }

    /// <summary>The bundle of a scene; what follows is the handler's work. Scene bundles stay until scenes change.</summary>
    public LoadRequest LoadSceneAsync(string head, string sceneName, bool isAdditive, LoadAssetCompleteHandler handler, Action<EngineObject?>? callback)
    {
        var request = new LoadRequest(sceneName, E_LoadABAssetType.Scene, true, callback);
        var loader = CreateLoader(head, sceneName);
        if (loader == null)
        {
            App.Post(request.Fail);
            return request;
        }
        if (loader.abName?.EndsWith(AppConst.ExtName, StringComparison.Ordinal) == false)
        {
            m_loaderCacheDict.Remove(loader.abName);
            loader.abName = m_abDepReader!.GetFullNameByHead(head)!;
            m_loaderCacheDict[loader.abName] = loader;
        }
        loader.memoryHostingType = E_ABMemoryHostingType.Resident;
        Prepare(loader, request, handler);
        loader.parms = [isAdditive];
        Wait(loader);
        return request;
    }

    /// <summary>Starts with the next frame, but then opens the bundle at once.</summary>
    public ABLoader LoadPrefabByABMode(string head, string asset, LoadAssetCompleteHandler? handler, Action<EngineObject?>? callback)
    {
        string fullName = m_abDepReader?.GetFullNameByHead(head) ?? "";
        var loader = FindLoader(fullName) ?? NewLoader(fullName);
        Prepare(loader, new LoadRequest(asset, E_LoadABAssetType.Prefab, false, callback), handler ?? OnLoadAssetComplete);
        Wait(loader);
        return loader;
    }

    public bool IsABLoadComplete(string head) => FindRecord(head)?.assetBundle != null;

    public void RetainABRef(string head, EngineObject? target) => FindRecord(head)?.Retain(target);

    public ABInfo? GetABInfo(string head) => m_abDepReader?.GetFullNameByHead(head) is { } name ? TryGetLoadedAB(name) : null;

    public ABInfo? TryGetLoadedAB(string fullName) => m_loadedABDict.GetValueOrDefault(fullName);

    public ABLoader CreateLoader() => new MobileABLoader(this);

    /// <summary>Nothing, with a warning, for a head name that the dependency list does not know.</summary>
    public ABLoader? CreateLoader(string head, string assetName)
    {
        if (m_abDepReader?.GetFullNameByHead(head) is { } fullName)
            return FindLoader(fullName.ToLowerInvariant()) ?? NewLoader(fullName.ToLowerInvariant());
        LogUtil.LogWarning($"QVResourceMgr.CreateLoader:Try get an not exist assetBundle:{assetName}");
        return null;
    }

    public ABLoader CreateLoaderByFullName(string fullName, bool isAsyncLoad)
    {
        fullName = fullName.ToLowerInvariant();
        var loader = FindLoader(fullName) ?? NewLoader(fullName);
        loader.isAsyncLoad = isAsyncLoad;
        return loader;
    }

    public ABInfo CreateABInfo(ABLoader loader, ABInfo? record, Bundle? bundle)
    {
        record ??= new ABInfo();
        record.abName = loader.abName!.ToLowerInvariant();
        record.Update(loader, bundle);
        m_loadedABDict[record.abName] = record;
        return record;
    }

    public override void MonoUpdate()
    {
        if (IsCurrentLoading)
            loads.StartWaiting();
    }

    /// <summary>Every loader calls this at the end of each run, however it went.</summary>
    public void LoadComplete(ABLoader loader) => loads.End(loader);

    public void LoadError(ABLoader loader)
    {
        LogUtil.LogError($"Load Error AB : {loader.abName}", this);
        LoadComplete(loader);
    }

    void Prepare(ABLoader loader, LoadRequest request, LoadAssetCompleteHandler handler)
    {
        loader.Prority = 0;
        loader.AddCallback(request);
        loader.onLoadComplete -= handler;
        loader.onLoadComplete += handler;
        (loader.reqLoadAssetType, loader.reqLoadAssetName, loader.isAsyncLoad) = (request.Type, request.AssetName, request.IsAsync);
        loads.Announce();
    }

    /// <summary>A bundle that is loaded already cannot be unloaded while the request waits.</summary>
    void Wait(ABLoader loader)
    {
        if (loader.abInfo != null)
        {
            loader.abInfo.ResetLifeTime();
            loader.abInfo.IsReady = false;
        }
        loads.Wait(loader);
    }

    /// <summary>A loader without a name was disposed of, and counts as missing.</summary>
    ABLoader? FindLoader(string fullName) => m_loaderCacheDict.GetValueOrDefault(fullName) is { abName: not null } loader ? loader : null;

    ABLoader NewLoader(string fullName)
    {
        if (m_abDepReader?.GetABMFData(fullName) is not { } manifest)
            return new MissABLoader(this);
        var loader = CreateLoader();
        (loader.abManifest, loader.abName) = (manifest, fullName);
        m_loaderCacheDict[fullName] = loader;
        return loader;
    }

    ABInfo? FindRecord(string head) =>
        m_abDepReader?.GetFullNameByHead(head) is { } name ? TryGetLoadedAB(name.ToLowerInvariant()) : null;
}
