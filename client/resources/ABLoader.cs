namespace Client;

/// <summary>
/// Brings one bundle into memory and tells whoever waits for it. Nobody else loads that bundle meanwhile; after the
/// bundle was unloaded it has no name, and the next request replaces it.
/// </summary>
public abstract class ABLoader : IComparable<ABLoader>
{
    static int idCounter;

    public QVResourceMgr.LoadAssetCompleteHandler? onLoadComplete;
    public List<LoadRequest> loadCallbackList = [];
    public object?[]? parms;
    public QVResourceMgr? resourceMgr;
    public string? abName;
    public string reqLoadAssetName = "";
    public ABManifest? abManifest;
    public ABInfo? abInfo;
    public E_ABLoadState loadState;
    public E_ABMemoryHostingType memoryHostingType = E_ABMemoryHostingType.Automatic;
    public E_LoadABAssetType reqLoadAssetType = E_LoadABAssetType.Asset;
    public ABLoader[]? dependLoaders;
    public bool isAsyncLoad = true;
    int m_prority;

    static ABLoader() => App.OnReset(() => idCounter = 0);

    protected ABLoader(QVResourceMgr manager) => (resourceMgr, Id) = (manager, idCounter++);

    public int Id { get; protected set; }

    /// <summary>Never lower for a bundle than for those that need it.</summary>
    public int Prority
    {
        get => m_prority;
        set
        {
            if (m_prority == value)
                return;
            m_prority = value;
            RefreshPrority();
        }
    }

    public virtual bool IsComplete => loadState == E_ABLoadState.Complete;

    public void RefreshPrority()
    {
        foreach (var needed in dependLoaders ?? [])
        {
            if (needed.Prority < Prority)
                needed.Prority = Prority;
        }
    }

    public void AddCallback(LoadRequest request) => loadCallbackList.Add(request);

    /// <summary>The highest priority first, then the oldest.</summary>
    public virtual int CompareTo(ABLoader? other) =>
        other == null ? -1 : Prority == other.Prority ? Id.CompareTo(other.Id) : other.Prority.CompareTo(Prority);

    public virtual void Start() => Id = idCounter++;

    public virtual void LoadAB() { }

    public virtual void Complete()
    {
        FireEvent();
        resourceMgr?.LoadComplete(this);
    }

    public virtual void Error()
    {
        FireEvent();
        resourceMgr?.LoadError(this);
    }

    /// <summary>Each handler runs once for each time that it was added.</summary>
    public virtual void FireEvent()
    {
        var (handlers, values) = (onLoadComplete, parms);
        (onLoadComplete, parms) = (null, null);
        handlers?.Invoke(abInfo, loadCallbackList, values);
    }

    public virtual void Dispose()
    {
        (onLoadComplete, loadCallbackList, parms, resourceMgr, abName, reqLoadAssetName) = (null, [], null, null, null, "");
        (abManifest, abInfo, dependLoaders, loadState) = (null, null, null, E_ABLoadState.None);
        (memoryHostingType, Id, m_prority) = (E_ABMemoryHostingType.Automatic, 0, 0);
    }
}

/// <summary>How far the loads that were started together have come.</summary>
public class ABLoadProgress
{
    public float percent;
    public int totalCount, completeCount;

    /// <summary>The one that ended last.</summary>
    public ABLoader? abLoader;
}

/// <summary>How far a loader has come.</summary>
public enum E_ABLoadState { None, Loading, Cancel, Complete, Error }

public class EditorModeABLoader(QVResourceMgr manager) : MobileABLoader(manager);
