namespace Client;

/// <summary>
/// What all disciples share for their activities: the trees, what is open yet, how likely and how often each is done, where it
/// takes place, and their teams' way out. What a disciple does he decides himself.
/// </summary>
[LuaBound]
public sealed partial class PlayerAIManager : Manager
{
    readonly record struct ReqExcuteAIStruct(string uid, E_AIType aiType, Action<E_AIType>? callback);

    readonly List<ReqExcuteAIStruct> m_reqExcuteAIStructQue = [];
    readonly Listeners listeners = new();
    readonly Dictionary<string, (E_AIType, int)> told = [];

    /// <summary>Not while the connection is being made anew.</summary>
    bool m_isCanLoadAI = true;

    /// <summary>Lets somebody change his activity late in the frame, when nobody else's turn is under way.</summary>
    [LuaBound]
    public void EnqueueReqExcuteAI(string uid, E_AIType aiType, Action<E_AIType>? callback) =>
        m_reqExcuteAIStructQue.Add(new(uid, aiType, callback));

    /// <summary>Drops his first request.</summary>
    [LuaBound]
    public void RemoveReqExcuteAI(string uuid)
    {
        int first = m_reqExcuteAIStructQue.FindIndex(request => request.uid == uuid);
        if (first >= 0)
            m_reqExcuteAIStructQue.RemoveAt(first);
    }

    /// <summary>Drops all requests.</summary>
    [LuaBound]
    public void RemoveAllReqExcuteAI() => m_reqExcuteAIStructQue.Clear();

    /// <summary>Requests that a callback makes run in the same pass; those that it takes back do not run.</summary>
    public override void MonoLateUpdate()
    {
        while (m_isCanLoadAI && m_reqExcuteAIStructQue.Count > 0)
        {
            var request = m_reqExcuteAIStructQue[0];
            m_reqExcuteAIStructQue.RemoveAt(0);
            if (request.callback != null)
                Guard.Run("A change of activity failed", request.callback, request.aiType);
        }
    }

    /// <summary>Tells the scripts, and through them the server, what a disciple does now. What they know they are not told again.</summary>
    [LuaBound]
    public void ReqUpdatePlayState(string uuid, E_AIType aiType, int sceneId)
    {
        if (aiType is E_AIType.BuyXuanXingShi or E_AIType.Doorman)
            return;
        // whoever waits for his team counts as wandering
        if (aiType == E_AIType.JoinTeam)
            aiType = E_AIType.Ramble;
        if (told.TryGetValue(uuid, out var last) && last == (aiType, sceneId))
            return;
        told[uuid] = (aiType, sceneId);
        if (LuaHelper.GetLuaManager()?.Lua is { } lua && lua.Begin("Game.OnReqCoatardAIInfo", out var call))
            call.With(uuid).With((int)aiType).With(sceneId).Run();
    }

    /// <summary>The server has its own idea of what somebody does, so it is to hear of him again.</summary>
    internal void HearPlayerState(PlayerData fromServer)
    {
        if (told.TryGetValue(fromServer.uid ?? "", out var last) && last != (fromServer.aiType, fromServer.curSceneId))
            told.Remove(fromServer.uid!);
    }

    protected override void OnFirstFrame()
    {
        isReqLateUpdate = true;
        listeners.On<bool, string>(Event_Name.LoadSceneEnd, OnLoadSceneEnd);
        listeners.On<int>(Event_Name.StartPreLoadModel, _ => InitLoadAllAIAsset());
        listeners.On<int, int>(Event_Name.ClearPrevSceneData, OnClearPrevSceneData);
        listeners.On(Event_Name.OnInitAstarDataComplete, OnInitAstarDataComplete);
        listeners.On(Event_Name.ClearAllData, OnClearAllData);
        listeners.On(Event_Name.OnStartReConnecting, OnStartReConnecting);
        listeners.On(Event_Name.OnReConnectingSuccess, OnReConnectingSuccess);
        listeners.On<int, Vector3>(Event_Name.OnCheckCanTeamStartOff, OnCheckCanTeamStartOff);
        listeners.On<int, Vector3>(Event_Name.OnUpdateIndoorEnterPos, UpdateIndoorEnterPos);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        listeners.End();
        OnClearAllData();
    }

    /// <summary>A logout. Trees stay, and where the shopkeepers stand.</summary>
    void OnClearAllData()
    {
        Passers.Forget();
        ForgetTreeLoads();
        ForgetScene();
        m_reqExcuteAIStructQue.Clear();
        told.Clear();
        m_isCanLoadAI = true;
        ForgetDeletions();
        ForgetOpening();
        ForgetChances();
        ForgetPlaces();
    }
}
