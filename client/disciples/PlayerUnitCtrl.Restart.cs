namespace Client;

// Going on: after a change of scene, a lost connection, a lost way, and when others want him to do something else.
public sealed partial class PlayerUnitCtrl
{
    const int PatientFor = 2;

    /// <summary>Ways in a row that he did not find.</summary>
    public byte searchPathFaliureCnt;

    /// <summary>Begins an activity. A model that is on its way still serves for what it was fetched for.</summary>
    public void StartExcuteAI(E_AIType aiType)
    {
        if (!m_isInitAI || PlayerUnitData == null)
        {
            Util.LogWarning(NotReady);
            return;
        }
        PlayerUnitData.aiType = aiType;
        CheckAI(false);
    }

    /// <summary>Begins anew what he is doing.</summary>
    public void ResetStartExcuteAI() => StartExcuteAI(curExcuteAI);

    /// <summary>Goes on after the scene was loaded or the connection came back.</summary>
    public void CheckLoadSceneEndStart(bool isNotInitInfo)
    {
        if (m_isWaitStartOff && teamId > 0)
        {
            if (!IsCallPending(nameof(OnStartCheckTeamInfo)))
                CallEvery(nameof(OnStartCheckTeamInfo), CheckEvery, CheckEvery);
            if (curExcuteAI == E_AIType.JoinTeam)
                return;
        }
        CancelCalls(nameof(InvokeExcuteDoormanAI));
        if (!IsInitModel || isRiding || PlayerUnitData is not { } record)
            return;
        if (record.aiType == E_AIType.ExperRisk && Team is not { isStartOff: true })
        {
            TeamMembers.FreeIfOver(this);
            ComeHome(record, E_AIType.Ramble);
            StartCheckExcuteAI(E_AIType.Ramble);
        }
        else if (record.aiType == E_AIType.ExperRisk && !LeadsTeam)
        {
            (curExcuteAI, CurSceneID) = (E_AIType.ExperRisk, record.curSceneId);
        }
        else if (curExcuteAI == E_AIType.None || curExcuteAI != record.aiType || BehaviourTreeOwner?.Tree == null)
        {
            StartCheckExcuteAI(record.aiType);
        }
        else if (!IsCallPending(nameof(CheckExcuteNextAI)) && !load.IsUnderWay)
        {
            TakeUp(isNotInitInfo);
        }
    }

    /// <summary>Gives him something else to do, and lets another activity rest.</summary>
    public void ForceExcuteAI(E_AIType aiType, E_AIType coolAIType, int gotoSceneId)
    {
        AddAICooldown(coolAIType);
        ForceExcuteAI(aiType, gotoSceneId, true);
    }

    /// <summary>Gives him something else to do. Nobody is taken off his mount.</summary>
    /// <param name="isInitSpawnPos">He begins where the activity begins, and not where he is.</param>
    public void ForceExcuteAI(E_AIType aiType, int gotoSceneId, bool isInitSpawnPos)
    {
        if (ride.IsOnMount || PlayerUnitData is not { } record)
            return;
        bool countsTime = m_isWaitStartOff;
        StopAllInvoke();
        StopExcuteAI();
        AddAICooldown(curExcuteAI);
        prevExcuteAI = curExcuteAI;
        record.aiType = aiType;
        record.curSceneId = CurSceneID = gotoSceneId;
        if (aiType != E_AIType.None && isInitSpawnPos && IsInMainScene)
        {
            if (CacheTransform == null)
                return;
            bool isInShop = Activity.Of(curExcuteAI).IsIndoors && modelTran is { Object.ActiveInScene: false };
            if (aiType == E_AIType.JoinTeam && isInShop)
                SetOutIndoorEnterPos(Activity.Of(curExcuteAI).Place);
            ShowModel(true);
            if (aiType != E_AIType.JoinTeam)
                PutOnGround(PlaceOf(aiType));
            if (aiType == E_AIType.Healing)
                Transform.LocalEuler = new Vector3(0, 90, 0);
        }
        ReqUpdatePlayerAIInfo(aiType, CurSceneID, true);
        StartCheckExcuteAI(aiType);
        // nobody else does it for his team, which takes him along when it leaves
        if (countsTime && !m_isWaitStartOff && Team is { isStartOff: false })
            CountTime();
    }

    /// <summary>The trees tell how each search for a way has ended. After three failures in a row he stands still and complains.</summary>
    [ByName]
    public void OnFindAITargetPathError(bool isError)
    {
        if (!isError)
        {
            if (searchPathFaliureCnt != 0)
                CancelCalls(nameof(RandomWayWardDialog));
            searchPathFaliureCnt = 0;
            return;
        }
        StopExcuteAI();
        searchPathFaliureCnt = (byte)Math.Min(searchPathFaliureCnt + 1, byte.MaxValue);
        if (searchPathFaliureCnt <= PatientFor)
            StartExcuteAI(false);
        else if (curExcuteAI == E_AIType.BuyXuanXingShi)
            OnRideMoveEnd(true);
        else if (!IsCallPending(nameof(RandomWayWardDialog)))
            RandomWayWardDialog();
    }

    /// <summary>Gives him another chance.</summary>
    public void ResetWayWardState(bool isResetPos)
    {
        CancelCalls(nameof(RandomWayWardDialog));
        searchPathFaliureCnt = 0;
        if (isResetPos)
            InitSpawnPos();
        StartExcuteAI(false);
    }

    /// <summary>Puts him at the entrance of a building.</summary>
    internal void SetOutIndoorEnterPos(BUILDING_NAME_ID nameId) => PutAt(Minds.GetIndoorEnterPos(nameId));

    [ByName]
    void RandomWayWardDialog()
    {
        if (PlayerUnitData == null)
            return;
        string? text = Util.CallMethod("PlayerAIManager.GetWayWardRandomDialog")?[0] as string;
        Heads.UpdateSpecDialogInfo(Uid, text ?? "", 3, true, false);
        CallLater(nameof(RandomWayWardDialog), Pause);
    }

    /// <summary>Starts the tree that he has.</summary>
    void ReStartExcuteAI()
    {
        if (PlayerUnitData is not { } record)
            return;
        if (record.excuteTime == 0)
        {
            if (CurSceneID < 1)
                CurSceneID = record.curSceneId < 1 ? Scene.sceneID : record.curSceneId;
            if (record.aiType != E_AIType.JoinTeam)
                ReqUpdatePlayerAIInfo(record.aiType, CurSceneID, true);
        }
        if (CurSceneID < 1)
            CurSceneID = record.curSceneId;
        StartExcuteAI(false);
    }

    void TakeUp(bool isNotInitInfo)
    {
        if (hasAsked)
        {
            ShowModel(true);
            CheckExcuteNextAI();
            return;
        }
        if (curExcuteAI == E_AIType.ExperRisk && Team is { isReqSettlement: true })
            return;
        if (Minds.CheckCanExcuteAI(curExcuteAI))
        {
            if (curExcuteAI == E_AIType.Doorman)
            {
                if (!IsInMainScene)
                {
                    OnExcuteAIEnd(Scene.sceneID);
                    return;
                }
                ShowModel(true);
            }
            // whoever can be seen goes on from where he is
            if (!IsShown)
                InitSpawnPos();
        }
        else
        {
            ShowModel(true);
            CurSceneID = GameConst.MainSceneID;
            if (CacheTransform is { } me && Vector3.Distance(me.Position, Minds.GetIndoorEnterPos(curExcuteAI)) < NearDoor)
            {
                OnExcuteAIEnd(CurSceneID);
                return;
            }
        }
        if (curExcuteAI == E_AIType.ExperRisk)
            StartExcuteAI(isNotInitInfo);
        else
            WithModel(() => StartExcuteAI(isNotInitInfo)); // it may have gone with the scene before
    }
}
