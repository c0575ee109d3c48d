using System.Collections;
using System.Text;

namespace Client;

/// <summary>
/// Owns all bundles: one loader for each, one record for each that is loaded. Takes assets out of them and gives every
/// requester its own copy where that matters.
/// </summary>
public sealed partial class QVResourceMgr : QVBehaviour
{
    const string ShaderBundle = "BuildABs/Shader/Shader";

    /// <param name="abInfo">Missing when the bundle could not be loaded.</param>
    public delegate void LoadAssetCompleteHandler(ABInfo? abInfo, List<LoadRequest> callbackList, object?[]? parms);

    readonly Dictionary<string, ABInfo> m_loadedABDict = [];
    readonly Dictionary<string, ABLoader> m_loaderCacheDict = [];
    readonly LoadQueue loads = new();
    Action? m_initCallback;
    ABPathResolver m_abPathResolver = null!;
    ABManifestReader? m_abDepReader;

    public ABPathResolver abPathResolver => m_abPathResolver;

    /// <summary>The dependency list; nothing before the first start-up has read it.</summary>
    public ABManifestReader? ABDepReader => m_abDepReader;

    protected override void OnCreated()
    {
        ABPathResolver.Destroy();
        m_abPathResolver = ABPathResolver.Instance;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        foreach (var loader in m_loaderCacheDict.Values.ToArray())
            TakeOut(loader.loadCallbackList, _ => true).ForEach(request => request.Fail());
        foreach (var record in m_loadedABDict.Values.ToArray())
            RemoveABInfo(record, true);
    }

    /// <summary>Reads the dependency list, from the cache or from the packaged content. A later call replaces the callback.</summary>
    public IEnumerator OnInit(Action? callback, bool isLoadShader)
    {
        m_initCallback = callback;
        string path = $"{m_abPathResolver.ABCacheDir}/{ABPathResolver.DependFileName}";
        // elsewhere nothing renews a copy, which may have been damaged
        if (!File.Exists(path) || !Device.IsPhone)
        {
            string packaged = m_abPathResolver.GetABSourceFilePath(ABPathResolver.DependFileName, true);
            var copying = LocalReader.Copy(packaged, path);
            yield return copying;
            if (copying.Error != null)
            {
                LogUtil.LogError($"QVResourceManager.OnLoadDepInfo:Dep file not exist.Load failure!{path}  error:{copying.Error}");
                yield return null;
                if (LocalReader.PathOf(packaged) is { } original && File.Exists(original))
                    path = original; // there may be no room for a copy
            }
        }
        if (File.Exists(path))
        {
            ParseDepsByLines(Decrypt(File.ReadAllLines(path)));
            yield return null;
        }
        if (m_abDepReader is not { manifestMap.Count: > 0 })
            DamagedFiles.Tell(ABPathResolver.DependFileName);
        InitComplete(isLoadShader);
    }

    public void InitComplete(bool isLoadShader)
    {
        if (isLoadShader)
            InitLoadShader();
        m_initCallback?.Invoke();
    }

    public void ParseDepsByLines(string[] lines)
    {
        if (lines.Length == 0)
            return;
        m_abDepReader = new ABManifestReader();
        m_abDepReader.ReadByLines(lines);
    }

    /// <summary>The shaders stay for the whole run. A later start-up finds them there.</summary>
    public void InitLoadShader()
    {
        if (m_abDepReader?.GetFullNameByHead(ShaderBundle) is not { } fullName || m_loaderCacheDict.ContainsKey(fullName))
            return;
        LoadPrefabByABMode(ShaderBundle, "", null, null).memoryHostingType = E_ABMemoryHostingType.Resident;
        GameUtil.LoadShader = LoadShader;
    }

    public Shader? LoadShader(string shaderName)
    {
        string? fullName = m_abDepReader?.GetFullNameByHead(ShaderBundle)?.ToLowerInvariant();
        if (fullName != null && m_loadedABDict.TryGetValue(fullName, out var record))
            return record.assetBundle?.Load<Shader>(shaderName);
        LogUtil.LogError($"QVResourceMgr.LoadShader-->要加载的Shader不存在或者对应的AB包还未加载:{shaderName}  abName:{fullName}");
        return null;
    }

    /// <summary>A list of one line is encrypted.</summary>
    static string[] Decrypt(string[] lines) => lines.Length != 1
        ? lines
        : EncryptHelper.DesDecryptToBytes(lines[0], GameConst.AppPackageName) is { } bytes ? Encoding.UTF8.GetString(bytes).Split('\n') : [];
}
