using System.Collections;

namespace Client;

/// <summary>
/// The way to all assets, for scripts and for the other managers. A callback is called exactly once, with nothing when the
/// asset cannot be had.
/// </summary>
[LuaBound]
public sealed partial class ResourceManager : Manager
{
    QVResourceMgr? m_shResourceMgr;

    /// <summary>Lives on an object of its own, which outlives scenes, and is made anew when that is gone.</summary>
    public QVResourceMgr QVResMgr => m_shResourceMgr = m_shResourceMgr.OrNull() ?? MakeQVResMgr();

    /// <summary>Knows which bundles need which.</summary>
    [LuaBound]
    public ABManifestReader? ABDepReader => QVResMgr.ABDepReader;

    /// <summary>Bundles stay open that nobody uses.</summary>
    [LuaBound]
    public bool IsDisableABAutoUnload => QVResMgr.isDisableAutoUnload;

    /// <summary>The file of a bundle, by its name such as "UI/Login".</summary>
    [LuaBound]
    public string? GetFullNameByHead(string head) => ABDepReader?.GetFullNameByHead(head);

    /// <summary>Reads the dependency list and then, when wanted, loads the shaders.</summary>
    public IEnumerator OnInit(Action? callback, bool isLoadShader)
    {
        yield return QVResMgr.StartRoutine(QVResMgr.OnInit(callback, isLoadShader));
    }

    public void LoadAsset(string head, string asset, Action<EngineObject?>? callback) =>
        QVResMgr.LoadAsset(head, asset, callback, E_LoadABAssetType.Asset);

    public void LoadPrefab(string head, string asset, Action<EngineObject?>? callback) => QVResMgr.LoadPrefab(head, asset, callback);

    public void LoadTexture(string head, string asset, Action<EngineObject?>? callback) => QVResMgr.LoadTexture(head, asset, callback);

    public void LoadMaterial(string head, string asset, Action<EngineObject?>? callback) => QVResMgr.LoadMaterial(head, asset, callback);

    public void LoadAssetAsync(string head, string asset, Action<EngineObject?>? callback) =>
        QVResMgr.LoadAssetAsync(head, asset, callback, E_LoadABAssetType.Asset);

    public void LoadAudioAsync(string head, string asset, Action<EngineObject?>? callback) => QVResMgr.LoadAudioAsync(head, asset, callback);

    public void LoadPrefabAsync(string head, string asset, Action<EngineObject?>? callback) => QVResMgr.LoadPrefabAsync(head, asset, callback);

    public Shader? LoadShader(string shaderName) => QVResMgr.LoadShader(shaderName);

    /// <summary>Whether a bundle is open, with all that it needs.</summary>
    [LuaBound]
    public bool IsABLoadComplete(string head) => QVResMgr.IsABLoadComplete(head);

    /// <summary>Keeps a bundle open for as long as an object lives.</summary>
    [LuaBound]
    public void RetainABRef(string head, EngineObject? target) => QVResMgr.RetainABRef(head, target);

    /// <summary>Whether bundles that close by themselves take with them what came out of them.</summary>
    [LuaBound]
    public void SetAutoUnloadAllObj(bool value)
    {
        if (m_shResourceMgr.IsAlive())
            m_shResourceMgr.isAutoUnloadAllObj = value;
    }

    /// <summary>While true, bundles stay open that nobody uses.</summary>
    [LuaBound]
    public void DisableAutoUnload(bool value) => QVResMgr.isDisableAutoUnload = value;

    /// <summary>Closes some of the bundles that nobody uses.</summary>
    /// <param name="isForce">Also while something is being loaded.</param>
    [LuaBound]
    public void UnloadUnusedBundle(bool isForce = true) => m_shResourceMgr.OrNull()?.UnloadUnusedBundle(isForce, true);

    /// <summary>Closes a bundle at once, whoever uses it.</summary>
    /// <param name="unloadAllObjects">What came out of it ends too.</param>
    [LuaBound]
    public void UnloadUnuseAssetBundle(string head, bool unloadAllObjects = true) =>
        m_shResourceMgr.OrNull()?.UnloadUnuseAssetBundle(head, unloadAllObjects);

    /// <summary>Closes all bundles that nobody uses, and gives up loads that have not begun.</summary>
    /// <param name="unloadAllObjects">What came out of them ends too.</param>
    [LuaBound]
    public void UnloadAllUnuseAssetBundle(bool unloadAllObjects = true) =>
        m_shResourceMgr.OrNull()?.UnloadAllUnuseAssetBundle(unloadAllObjects);

    /// <summary>Bundles that nobody uses close by themselves from now on.</summary>
    [LuaBound]
    public void StartCheckUnusedBundle() => m_shResourceMgr.OrNull()?.StartCheckUnusedBundle();

    /// <summary>Closes a bundle, whoever uses it.</summary>
    [LuaBound]
    public void RemoveAssetBundle(string head) => m_shResourceMgr.OrNull()?.RemoveAssetBundle(head);

    public void RemoveAll() => StopAllRoutines();

    protected override void OnCreated() => m_shResourceMgr = MakeQVResMgr();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        StopAllRoutines();
    }

    static QVResourceMgr MakeQVResMgr()
    {
        var holder = new SceneObject(nameof(QVResourceMgr));
        var manager = holder.Add<QVResourceMgr>();
        holder.KeepAcrossScenes();
        return manager;
    }
}
