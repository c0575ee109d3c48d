namespace Client;

/// <summary>
/// A bundle in memory, and what keeps it there: the loaded bundles that need it, the objects that were handed out from it,
/// and a least time of life.
/// </summary>
public class ABInfo
{
    public delegate void OnUnloadedHandler(ABInfo record);

    public OnUnloadedHandler? onUnloaded;
    public Bundle? assetBundle;
    public ABManifest? abManifest;
    public string abName = "", reqLoadAssetName = "";
    public E_ABMemoryHostingType memoryHostingType = E_ABMemoryHostingType.Automatic;
    public E_LoadABAssetType reqLoadAssetType = E_LoadABAssetType.Asset;
    public float minLifeTime = 10;

    double m_readyTime;
    bool m_isReady;
    HashSet<ABInfo> m_depends = CHashSetPool<ABInfo>.CreateObject();
    List<string> dependChildrenList = CListPool<string>.CreateObject();
    List<WeakReference<EngineObject>> m_weakRefs = CListPool<WeakReference<EngineObject>>.CreateObject();
    bool isDisposed;

    /// <summary>How many loaded bundles need this one.</summary>
    public int refCount { get; private set; }

    /// <summary>Loaded, and no request for it waits. Becoming ready starts its time of life anew.</summary>
    public bool IsReady
    {
        get => m_isReady;
        set
        {
            m_isReady = value;
            if (value)
                m_readyTime = Clock.ExactNow;
        }
    }

    public virtual bool IsUnused => m_isReady && refCount <= 0 && UpdateReference() == 0 && !IsLeftCycleEnd;

    /// <summary>Whether the least time of life still runs.</summary>
    public bool IsLeftCycleEnd => Clock.ExactNow - m_readyTime <= minLifeTime;

    public void AddDependency(ABInfo? record)
    {
        if (record == null || !m_depends.Add(record))
            return;
        record.refCount++;
        record.dependChildrenList.Add(abName);
    }

    public void Retain() => refCount++;

    public void Release() => refCount--;

    /// <summary>As long as the owner lives, the bundle stays. It is not kept alive by this.</summary>
    public void Retain(EngineObject? owner)
    {
        if (!owner.IsAlive())
            throw new ArgumentException("Retain:Please set a valid object.");
        if (!m_weakRefs.Exists(reference => reference.TryGetTarget(out var present) && present == owner))
            m_weakRefs.Add(new WeakReference<EngineObject>(owner));
    }

    public void Release(EngineObject owner)
    {
        int index = m_weakRefs.FindIndex(reference => reference.TryGetTarget(out var present) && present == owner);
        if (index >= 0)
            m_weakRefs.RemoveAt(index);
    }

    public void ResetLifeTime()
    {
        if (m_isReady)
            m_readyTime = Clock.ExactNow;
    }

    /// <summary>Drops the owners that have gone and gives the number left.</summary>
    public int UpdateReference()
    {
        m_weakRefs.RemoveAll(static reference => !reference.TryGetTarget(out var owner) || !owner.IsAlive());
        return m_weakRefs.Count;
    }

    /// <param name="target">Becomes an owner when there is such an asset.</param>
    public EngineObject? LoadAsset(EngineObject? target, string name, E_LoadABAssetType type = E_LoadABAssetType.Asset)
    {
        var asset = assetBundle?.Load(TypeOf(type), name) ?? assetBundle?.Load(name);
        if (asset != null && target != null)
            Retain(target);
        return asset;
    }

    public EngineObject? LoadAsset(string name, E_LoadABAssetType type = E_LoadABAssetType.Asset) => LoadAsset(null, name, type);

    /// <summary>The asset when it has been loaded before.</summary>
    public EngineObject? TryGetAsset(string name, E_LoadABAssetType type = E_LoadABAssetType.Asset) => assetBundle?.Loaded(TypeOf(type), name);

    /// <summary>Nothing, with an error, when the bundle is not open.</summary>
    public Operation? LoadAssetAsync(string name, E_LoadABAssetType type = E_LoadABAssetType.Asset)
    {
        if (assetBundle != null)
            return assetBundle.LoadAsync(TypeOf(type), name);
        LogUtil.LogError($"ABInfo.LoadAssetAsync：Load Asset failure!Please check this bundle.{abName}    assetName:{name}");
        return null;
    }

    public void UnloadBundle(bool unloadAllObjects)
    {
        assetBundle?.Unload(unloadAllObjects);
        assetBundle = null;
    }

    public virtual void Dispose(bool unloadAllObjects)
    {
        if (isDisposed)
            return;
        isDisposed = true;
        UnloadBundle(unloadAllObjects);
        foreach (var needed in m_depends)
        {
            needed.dependChildrenList.Remove(abName);
            needed.refCount--;
        }
        CHashSetPool<ABInfo>.ReclaimObject(m_depends);
        CListPool<string>.ReclaimObject(dependChildrenList);
        CListPool<WeakReference<EngineObject>>.ReclaimObject(m_weakRefs);
        // late calls find lists of their own, not those of the next record
        (m_depends, dependChildrenList, m_weakRefs) = ([], [], []);
        onUnloaded?.Invoke(this);
    }

    /// <summary>Takes over what the latest request of the loader asked for.</summary>
    internal void Update(ABLoader loader, Bundle? bundle)
    {
        (memoryHostingType, abManifest) = (loader.memoryHostingType, loader.abManifest);
        (reqLoadAssetName, reqLoadAssetType) = (loader.reqLoadAssetName, loader.reqLoadAssetType);
        assetBundle ??= bundle;
        IsReady = true;
    }

    static Type TypeOf(E_LoadABAssetType type) => type switch
    {
        E_LoadABAssetType.Prefab => typeof(SceneObject),
        E_LoadABAssetType.Audio => typeof(SoundClip),
        E_LoadABAssetType.Scene => typeof(SceneAsset),
        E_LoadABAssetType.Texture => typeof(Texture),
        E_LoadABAssetType.Material => typeof(Material),
        _ => typeof(EngineObject),
    };
}

/// <summary>How the build exported a bundle.</summary>
public enum E_ABExportType { Asset = 1, Root, RootAsset, Standalone }

/// <summary>Who may unload a bundle. The timed check takes automatic ones only.</summary>
public enum E_ABMemoryHostingType { UseNamelyUnloading = 1, Automatic, SceneResident, Resident }
