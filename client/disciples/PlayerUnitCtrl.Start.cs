namespace Client;

// From what he is to do to a running tree. Which operation begins an activity, and what it does besides:
//
//                           who calls it, and when                             the server is told   he is moved
//  CheckExcuteNextAI        whoever has nothing to do: he chooses              if it is new         if he was away
//  CheckPrevAI              the same with a choice, which may not be possible  if it is new         no
//  StartCheckExcuteAI       he himself, when there is no doubt any more        if it is new         no
//  CheckAI                  PersonModel, when he has just come                 if it is new         yes
//  ForceExcuteAI            others, in place of what he does                   yes                  if they ask for it
//  ExcuteForceBuyAI         DiscipleOrders: to a shop, and tell me the end     of rests alone       to the shop
//  StartPlayerSpecAI        scripts                                            if they ask for it   no
//  StartSetLoopAI           for people of stories and of a visited school,     no                   if he has just come
//                           who never do anything else
//  PreLoadAI                he himself, when something else comes first        when it starts       no
//  CheckLoadSceneEndStart   PlayerAIManager, after a scene or a lost           no                   if he was hidden
//                           connection: he goes on
//  ResetStartExcuteAI       scripts: the same once more                        no                   no
//  ResetWayWardState        scripts, when he has lost his way                  no                   if they ask for it
//
// All of them end in StartExcuteAI(bool), which starts the tree. For one that he has not got yet it goes back to ReLoadExcuteAI, which
// fetches it and comes again by ReStartExcuteAI. A new activity is one whose excuteTime is 0.
public sealed partial class PlayerUnitCtrl
{
    /// <summary>From this strength on nobody needs to rest.</summary>
    const int Rested = 60;

    /// <summary>Scenes from this id on are adventures.</summary>
    const int FirstAdventure = 301;

    /// <summary>An adventure that is over, but whose end nobody has dealt with yet.</summary>
    const float Over = 0.01f;

    double adventureEnds;

    /// <summary>Seconds of the adventure that are left; 0 or below before one.</summary>
    public float riskLeftCycleTime;

    /// <summary>Begins an activity, if he can.</summary>
    public void StartCheckExcuteAI(E_AIType aiType)
    {
        load.Drop();
        StartExcuteAI(aiType);
    }

    /// <summary>Starts what his record says.</summary>
    /// <param name="isInitOnline">He has just come from the server, which may not know what is possible here.</param>
    public void CheckAI(bool isInitOnline)
    {
        if (PlayerUnitData is not { } record)
            return;
        if (record.aiType == E_AIType.None)
            record.aiType = E_AIType.Ramble;
        if (isInitOnline)
        {
            IsInitModel = true;
            if (!ComeOnline(record))
                return;
        }
        if (curExcuteAI != record.aiType)
            ReLoadExcuteAI(isInitOnline);
        else
            StartExcuteAI(false);
    }

    /// <summary>Starts the tree of his activity.</summary>
    /// <param name="isNotInitInfo">He goes on with something, and has said what there is to say.</param>
    public void StartExcuteAI(bool isNotInitInfo)
    {
        Heads.StopDialogInfo(Uid);
        if (!m_isInitAI || PlayerUnitData is not { } record)
        {
            Util.LogWarning(NotReady);
            return;
        }
        StandUp();
        hasAsked = false;
        curExcuteAI = record.aiType;
        if (curExcuteAI == E_AIType.Ramble && isNotInitInfo && prevExcuteAI == E_AIType.ExperRisk && memory.IsHasQueExcuteAI())
        {
            CheckExcuteNextAI();
            return;
        }
        if (curExcuteAI == E_AIType.DaZuo && record.strength >= Rested)
        {
            // not at once: what he draws next may be the same again
            CallLater(nameof(ExcuteDaZuoSuccess), 0);
            return;
        }
        if (record.isInitOnline && curExcuteAI == E_AIType.ExperRisk && teamId > LastPreviewTeam && !LeadsTeam)
        {
            (record.isInitOnline, prevExcuteAI, m_isInitTargetSceneInfo) = (false, curExcuteAI, false);
            return;
        }
        if (treeOf != curExcuteAI)
        {
            ReLoadExcuteAI(false);
            return;
        }
        if (BehaviourTreeOwner is not { Tree: { } tree } owner || !Describe(record, tree.LocalBoard, ref isNotInitInfo))
            return;
        if (Scene.isInOtherSchoolScene && record.unitType != E_UnitType.Robot)
        {
            ShowModel(false);
            return;
        }
        if (!Scene.isEnterGame || AStarPathManager.Instance.IsReqLoadData || Scene.sceneType == E_SceneType.SchoolQieCuo)
            return;
        if (AStarPathManager.Instance.astarPath is { IsOn: true })
            owner.StartTree();
        record.isInitOnline = m_isInitTargetSceneInfo = false;
        if (IsInMainScene && curExcuteAI != E_AIType.ExperRisk)
            ShowHeadAtStart(record, isNotInitInfo);
        CheckJoinTeam();
    }

    /// <summary>Puts him where his activity begins.</summary>
    public void InitSpawnPos()
    {
        if (PlayerUnitData is not { aiType: var aiType })
            return;
        // these come from somewhere, and adventurers are away
        if (aiType is not (E_AIType.None or E_AIType.BuyXuanXingShi or E_AIType.Doorman))
        {
            if (aiType is E_AIType.JoinTeam or E_AIType.ExperRisk || !IsInMainScene && !IsInTargetScene(aiType))
                return;
            PutOnGround(PlaceOf(aiType));
            if (aiType == E_AIType.Healing)
                Transform.LocalEuler = new Vector3(0, 90, 0);
            ShowModel(true);
        }
        ShowHead();
    }

    /// <summary>Tells the server what he does, as far as it wants to know.</summary>
    internal void ReqUpdatePlayerAIInfo(E_AIType aiType, int curSceneID, bool isForceUpdate)
    {
        if (PlayerUnitData is not { } record)
            return;
        if (aiType == E_AIType.Healing)
            record.healCompleteTime = (uint)(Util.GetServerTime() + 300 * (record.level / 10 + 1));
        if (isForceUpdate || aiType is E_AIType.Healing or E_AIType.DaZuo or E_AIType.ExperRisk)
            Minds.ReqUpdatePlayState(Uid, aiType, curSceneID);
    }

    /// <summary>Stops what he does.</summary>
    public void StopExcuteAI() => StopExcuteAI(curExcuteAI);

    /// <summary>Stops an activity, if it is the one he is at.</summary>
    public void StopExcuteAI(E_AIType aiType)
    {
        if (!m_isInitAI || aiType != curExcuteAI)
            return;
        BehaviourTreeOwner?.StopTree();
        if (animCom is not { } animator)
            return;
        animator.Set("bWalk", false);
        animator.Set("bRun", false);
        // a tree that is stopped half-way leaves these as they are
        animator.Set("bTiaoWu", false);
        animator.Set("iAction", 0);
        animator.Set("iIdle", 0);
    }

    /// <summary>Whether he can take up where the server left him. If not, he has been given something else to do.</summary>
    bool ComeOnline(PlayerData record)
    {
        if (!Minds.CheckCanExcuteAI(record.aiType))
        {
            prevExcuteAI = record.aiType;
            (record.excuteTime, record.isInitOnline) = (0, false);
            record.curSceneId = CurSceneID = GameConst.MainSceneID;
            ShowModel(true);
            if (Object.ActiveInScene)
            {
                InitSpawnPos();
                StartDelayCheckPrevAI(E_AIType.Ramble, false, 1);
            }
            return false;
        }
        if (record.aiType == E_AIType.ExperRisk && record.curSceneId < FirstAdventure)
        {
            ComeHome(record, DrawAfterAdventure(record));
            if (LeadsTeam)
                Minds.ReqDeleteTeam(teamId, false);
        }
        else if (record.aiType == E_AIType.ExperRisk && Team is { isStartOff: true } team)
        {
            if (!LeadsTeam)
            {
                PreLoadAI(E_AIType.ExperRisk, false);
                return false;
            }
            if (!TakeUpAdventure(record, team))
                return false;
        }
        else if (record.aiType == E_AIType.ExperRisk)
        {
            // his team has been dissolved meanwhile
            ComeHome(record, E_AIType.Ramble);
        }
        else
        {
            record.curSceneId = CurSceneID = GameConst.MainSceneID;
        }
        if (IsNeverChosen(record.aiType))
            record.aiType = E_AIType.Ramble;
        return true;
    }

    void ComeHome(PlayerData record, E_AIType next)
    {
        (record.aiType, curExcuteAI, record.excuteTime) = (next, E_AIType.None, 0);
        record.curSceneId = CurSceneID = GameConst.MainSceneID;
    }

    E_AIType DrawAfterAdventure(PlayerData record)
    {
        AddAICooldown(E_AIType.ExperRisk);
        prevExcuteAI = curExcuteAI;
        var next = Draw(record, [E_AIType.ExperRisk]);
        return Minds.CheckCanExcuteAI(next) ? next : E_AIType.Ramble;
    }

    /// <summary>Works out how much of his team's adventure is left.</summary>
    bool TakeUpAdventure(PlayerData record, PlayerTeamInfo team)
    {
        var scene = SceneData.Find(CurSceneID);
        string who = $"{record}   {record.curSceneId}  {CurSceneID}";
        if (scene == null)
        {
            LogUtil.LogError("PlayerUnitCtrl.CheckAI:处于历练的修真者目标的场景ID有误:" + who);
            return false;
        }
        if (scene.Type is not (E_SceneType.Transcript or E_SceneType.ExperTask))
        {
            LogUtil.LogError($"PlayerUnitCtrl.CheckAI:处于历练的修真者目标的场景类型有误:{who}   {(int)scene.Type}");
            return false;
        }
        long left = record.excuteTime + scene.AdventureTime(team.isFirstTran) - (long)Util.GetServerTime();
        riskLeftCycleTime = left > 0 ? left : Over; // 0 would begin it anew
        return true;
    }

    /// <summary>Writes down for the tree what it needs to know.</summary>
    bool Describe(PlayerData record, Blackboard board, ref bool isNotInitInfo)
    {
        switch (curExcuteAI)
        {
            case E_AIType.ExperRisk:
                if (riskLeftCycleTime <= 0)
                {
                    if (SceneData.Find(CurSceneID) is not { } scene)
                    {
                        LogUtil.LogError($"PlayerUnitCtrl.StartExcuteAI:ExperRisk AI target scene ID error:  uuid:{Uid}  sceneID:{CurSceneID}");
                        return false;
                    }
                    riskLeftCycleTime = scene.AdventureTime(Team?.isFirstTran == true);
                }
                else if (riskLeftCycleTime != Over && board.TryGet("LeftCycleTime", out float left))
                {
                    // it has gone on while nobody counted it: on a visit, or when another team was in a dungeon
                    riskLeftCycleTime = MathF.Max(MathF.Min(left, (float)(adventureEnds - Clock.ExactNow)), Over);
                }
                board.Set("LeftCycleTime", riskLeftCycleTime);
                adventureEnds = Clock.ExactNow + riskLeftCycleTime;
                isNotInitInfo = true;
                break;
            case E_AIType.DaZuo:
                board.Set("MoveTargetPos", QVAIUtil.GetRandomDaZuoPos());
                break;
            case E_AIType.Doorman:
                board.Set("EndTargetPoint", Minds.GetIndoorEnterPos(GateOf(record.lastStageId)));
                break;
            case E_AIType.ForceBuy:
                board.Set("BuyAIType", (int)E_AIType.ForceBuy);
                break;
            default:
                if (Activity.Of(curExcuteAI).IsIndoors)
                    board.Set("EndTargetPoint", Minds.GetCustomerPos(curExcuteAI));
                break;
        }
        board.Set("GoToSceneID", CurSceneID);
        board.Set("IsInitInfo", isNotInitInfo);
        board.Set("IsEnable", true);
        board.Set("IsInitOnline", record.isInitOnline);
        return true;
    }
}
