using System.Collections;

namespace Client;

// The trees of the activities, loaded one at a time and kept for good.
sealed partial class PlayerAIManager
{
    const string TreeFolder = "BuildABs/Config/AIGraph/";

    readonly record struct LoadAIStruct(string packName, string resName, Action<EngineObject?>? callback);

    readonly Dictionary<string, EngineObject> m_aiAssetObjectDict = [];
    readonly Queue<LoadAIStruct> m_reqLoadStructQue = [];

    /// <summary>A tree is on its way, and others wait for their turn.</summary>
    [LuaBound] public bool m_isLoadingAI;

    bool m_isInitLoadAllAI;
    Action<EngineObject?>? awaited;

    public void LoadAI(string? resName, Action<EngineObject?>? callback)
    {
        if (!string.IsNullOrEmpty(resName))
            LoadAI(resName, resName, callback);
    }

    /// <param name="callback">
    /// Called once, at once for a tree that is there. It gets nothing when the tree cannot be loaded or the scene changes first.
    /// </param>
    public void LoadAI(string packName, string resName, Action<EngineObject?>? callback)
    {
        if (m_aiAssetObjectDict.TryGetValue(resName, out var asset))
        {
            callback?.Invoke(asset);
        }
        else if (m_isLoadingAI)
        {
            m_reqLoadStructQue.Enqueue(new(packName, resName, callback));
        }
        else
        {
            m_isLoadingAI = true;
            StartRoutine(OnAddAI(new(packName, resName, callback)));
        }
    }

    IEnumerator OnAddAI(LoadAIStruct load)
    {
        awaited = load.callback;
        if (ResManager.ABDepReader?.GetFullNameByHead(TreeFolder + load.packName) is { } file)
        {
            var opening = Bundle.OpenAsync(ABPathResolver.Instance.GetABSourceFilePath(file, false), GameConst.packetNameDataLen);
            opening.Completed += opened => Keep(load.resName, opened.Result as Bundle);
            yield return opening;
            if (opening.Error != null)
                DamagedFiles.Tell(file);
        }
        if (load.callback != null && !m_aiAssetObjectDict.ContainsKey(load.resName))
            LogUtil.LogError($"The tree \"{load.resName}\" cannot be loaded, so nobody does what it tells");
        Answer(m_aiAssetObjectDict.GetValueOrDefault(load.resName));
        yield return null;
        m_isLoadingAI = false;
        CheckLoadStrcut();
    }

    /// <summary>Also what comes when nobody waits for it any more. The bundle stays open with its tree.</summary>
    void Keep(string resName, Bundle? bundle)
    {
        if (!m_aiAssetObjectDict.ContainsKey(resName) && bundle?.Load<BehaviourTree>(resName) is { } tree)
            m_aiAssetObjectDict[resName] = tree;
        else
            bundle?.Unload(withObjects: true);
    }

    void Answer(EngineObject? asset)
    {
        var callback = awaited;
        awaited = null;
        if (callback != null)
            Guard.Run("Whoever waited for a tree failed", callback, asset);
    }

    /// <summary>Goes on with the waiting loads, up to the first one that takes time.</summary>
    public void CheckLoadStrcut()
    {
        while (!m_isLoadingAI && m_reqLoadStructQue.TryDequeue(out var load))
            LoadAI(load.packName, load.resName, load.callback);
    }

    void ForgetTreeLoads()
    {
        m_reqLoadStructQue.Clear();
        AbandonLoad();
        m_isInitLoadAllAI = false;
    }

    void AbandonLoad()
    {
        StopAllRoutines();
        Answer(null);
        m_isLoadingAI = false;
    }

    /// <summary>Asks for the common trees ahead of the first disciple.</summary>
    void InitLoadAllAIAsset()
    {
        if (m_isInitLoadAllAI)
            return;
        m_isInitLoadAllAI = true;
        LoadAI(QVAIUtil.GetAIResName(E_AIType.RambleNPC), null);
        for (var type = E_AIType.DaZuo; type <= E_AIType.BuyXuanXingShi; type++)
        {
            if (type is not (E_AIType.LearSkill or E_AIType.BuyProtect or E_AIType.BuyTrump or E_AIType.BuyPet or E_AIType.BuyElixir))
                LoadAI(QVAIUtil.GetAIResName(type), null);
        }
        LoadAI(QVAIUtil.GetAIResName(E_AIType.ForceBuy), null);
        LoadAI(QVAIUtil.GetAIResName(E_AIType.Ride), null);
    }
}
