namespace Client;

// Models and trees that come later. Only what was asked for last counts: meanwhile he may have begun something else.
public sealed partial class PlayerUnitCtrl
{
    const string NotReady = "AI相关组件未初始化完成，不允许操作";

    Action? restart;

    /// <summary>Fetches the tree of an activity, while he stands still.</summary>
    /// <param name="callback">Gets nothing when there is no such tree. Not called when he has gone or asks for something else.</param>
    internal void LoadAIAsset(E_AIType aiType, Action<EngineObject?> callback)
    {
        StopExcuteAI();
        int number = load.Begin();
        Minds.LoadAI(Util.AITypeToResName(aiType), asset =>
        {
            if (EndLoad(number))
                callback(asset);
        });
    }

    /// <summary>Takes the tree of his activity and starts it.</summary>
    /// <param name="isInitOnline">He has just come from the server and is put where his activity begins.</param>
    internal void ReLoadExcuteAI(bool isInitOnline)
    {
        if (isInitOnline)
            InitSpawnPos();
        if (PlayerUnitData is { } record)
            WithTree(record.aiType, record.aiType, restart ??= ReStartExcuteAI);
    }

    /// <summary>Makes an activity his current one and its tree ready.</summary>
    /// <param name="isLoadExcute">Starts it too.</param>
    public void PreLoadAI(E_AIType aiType, bool isLoadExcute)
    {
        if (PlayerUnitData == null)
            return;
        PlayerUnitData.aiType = curExcuteAI = aiType;
        WithTree(aiType, aiType, () =>
        {
            if (isLoadExcute)
                ExcutePreLoadAI(aiType);
        });
    }

    internal void ExcutePreLoadAI(E_AIType aiType)
    {
        if (!IsInMainScene)
        {
            ReLoadExcuteAI(false);
            return;
        }
        WithModel(() =>
        {
            ShowModel(true);
            ReLoadExcuteAI(false);
        });
    }

    /// <summary>Does the same thing again and again, as people of stories and other schools do.</summary>
    public void StartSetLoopAI(E_AIType aiType, bool isInitOnline)
    {
        m_isLoopCurAI = true;
        PlayerUnitData ??= new PlayerData();
        (PlayerUnitData.isInitOnline, PlayerUnitData.aiType, curExcuteAI) = (isInitOnline, aiType, aiType);
        WithTree(aiType, aiType, () =>
        {
            if (PlayerUnitData.isInitOnline)
                InitSpawnPos();
            StartExcuteAI(false);
        });
    }

    /// <summary>For the scripts: something else at once.</summary>
    /// <param name="isUpdateRemote">The server is told.</param>
    public void StartPlayerSpecAI(E_AIType aiType, bool isShow, bool isLoopAI, bool isUpdateRemote)
    {
        if (PlayerUnitData == null)
            return;
        StopExcuteAI();
        PlayerUnitData.aiType = aiType;
        m_isLoopCurAI = isLoopAI;
        if (isUpdateRemote)
            ReqUpdatePlayerAIInfo(aiType, CurSceneID, true);
        if (!isShow)
            return;
        ShowModel(true);
        curExcuteAI = aiType;
        ReLoadExcuteAI(false);
    }

    /// <summary>Shows him once he is in the scene of his activity; the trees ask for it.</summary>
    [ByName]
    public void OnCheckTargetScene()
    {
        if (m_isInitTargetSceneInfo || PlayerUnitData == null || !IsInTargetScene(PlayerUnitData.aiType))
            return;
        m_isInitTargetSceneInfo = true;
        ShowHead();
        OnCheckModel();
    }

    /// <summary>Shows his model, or fetches it and begins anew.</summary>
    [ByName]
    public void OnCheckModel()
    {
        if (CacheTransform == null || load.IsUnderWay)
            return;
        if (modelTran != null)
        {
            ShowModel(true);
            CheckExcuteAIFX();
            return;
        }
        StopExcuteAI();
        if (PlayerUnitData?.aiType == E_AIType.ExperRisk && Team != null && !LeadsTeam)
            return;
        WithModel(() =>
        {
            CheckExcuteAIFX();
            StartExcuteAI(true);
        });
    }

    /// <summary>Goes on when he has a model, at once or when it has come.</summary>
    /// <param name="failed">What to do when there is none to be had.</param>
    void WithModel(Action then, Action? failed = null)
    {
        if (modelTran != null)
        {
            then();
            return;
        }
        if (CacheTransform == null || PlayerUnitData == null)
            return;
        StopExcuteAI();
        int number = load.Begin();
        PersonModel.Load(Object, PlayerUnitData, () =>
        {
            if (EndLoad(number))
                then();
        }, () =>
        {
            if (EndLoad(number))
                failed?.Invoke();
        });
    }

    /// <summary>Gives his owner a tree of his own, fresh for the next start.</summary>
    /// <param name="activity">What he does by it; he may buy the same thing of his own will or because he is told to.</param>
    void WithTree(E_AIType tree, E_AIType activity, Action then)
    {
        if (BehaviourTreeOwner is not { } owner)
            return;
        if (owner.TryGetCacheBehaviour(Util.AITypeToResName(tree), out var known))
        {
            load.Drop();
            Take(known, activity, then);
        }
        else
        {
            LoadTree(tree, activity, then);
        }
    }

    void LoadTree(E_AIType tree, E_AIType activity, Action then) =>
        LoadAIAsset(tree, asset => Take(asset as BehaviourTree, activity, then));

    void Take(BehaviourTree? taken, E_AIType activity, Action then)
    {
        if (taken == null || BehaviourTreeOwner is not { } owner)
            return;
        owner.Tree = taken;
        owner.CacheCurBehaviour();
        (owner.Tree!.Board, owner.Board, treeOf) = (null, null, activity);
        owner.Tree.LocalBoard.Clear();
        then();
    }

    /// <summary>Whether he is still there and waits for it.</summary>
    bool EndLoad(int number) => CacheTransform != null && load.End(number);
}
