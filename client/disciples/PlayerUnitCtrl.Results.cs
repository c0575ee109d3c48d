namespace Client;

// How an activity ends. The trees call these; what the server has to say comes later, to PlayerUnitCtrl.Purchases.
public sealed partial class PlayerUnitCtrl
{
    const int ClosedText = 2901;

    /// <summary>At a shop door, and on the way to it.</summary>
    const float NearDoor = 5;

    /// <summary>His activity is done.</summary>
    [ByName]
    public void OnExcuteAIEnd(object? gotoSceneID)
    {
        if (PlayerUnitData is not { } record)
            return;
        StopExcuteAI();
        if (m_isLoopCurAI)
        {
            StartExcuteAI(false);
            return;
        }
        if (curExcuteAI != E_AIType.JoinTeam)
            AddAICooldown(curExcuteAI);
        Heads.StopDialogInfo(Uid);
        switch (curExcuteAI)
        {
            case E_AIType.BuyWeapon or E_AIType.SaleItem when AskToBuy(curExcuteAI):
                CurSceneID = GameConst.MainSceneID;
                break;
            case E_AIType.BuyXuanXingShi when Minds.CheckCanExcuteAI(curExcuteAI):
                CurSceneID = GameConst.MainSceneID;
                BuyAsVisitor(record);
                break;
            case E_AIType.ExperRisk when teamId != -1:
                riskLeftCycleTime = -1;
                EndAdventure(record);
                break;
            case E_AIType.JoinTeam:
                isArrived = true;
                CurSceneID = GameConst.MainSceneID;
                if (Team is { battleType: E_TeamBattleType.Inner } team && HasGathered(team))
                    MsgEvent.Broadcast(Event_Name.OnCheckCanTeamStartOff, teamId, QVAIUtil.GetRandomExperStartOffPos());
                break;
            case E_AIType.Doorman:
                GoThroughGate(record);
                break;
            case >= E_AIType.SpecAI:
                Util.CallMethod("PlayerAIManager.OnExcuteAIEnd", Uid, (sbyte)curExcuteAI, (int)record.unitType);
                break;
            default:
                if (!Activity.Of(curExcuteAI).IsIndoors || curExcuteAI is E_AIType.BuyWeapon or E_AIType.SaleItem or E_AIType.BuyXuanXingShi)
                    CurSceneID = GameConst.MainSceneID;
                CheckExcuteNextAI();
                break;
        }
    }

    /// <summary>He has reached the counter, or whatever his way led to.</summary>
    [ByName]
    public void OnArrivedAIEndTarget(object? gotoSceneID)
    {
        if (curExcuteAI < E_AIType.SpecAI)
        {
            LookAtCreateNPC(curExcuteAI);
            OnExcuteAIEnd(gotoSceneID);
            return;
        }
        StopExcuteAI();
        Util.CallMethod("PlayerAIManager.OnArrivedAIEndTarget", Uid, (sbyte)curExcuteAI, gotoSceneID);
    }

    /// <summary>His activity goes on in another scene.</summary>
    [ByName]
    public void ChangeGoToScene(object? gotoSceneID)
    {
        if (gotoSceneID == null)
            return;
        if (Minds.CheckCanExcuteAI(curExcuteAI))
        {
            CurSceneID = Convert.ToInt32(gotoSceneID);
            return;
        }
        StopExcuteAI();
        CurSceneID = GameConst.MainSceneID;
        OnExcuteAIEnd(gotoSceneID);
    }

    /// <summary>He has reached his team and waits.</summary>
    [ByName]
    public void OnArrivedTeamNear() => StopExcuteAI();

    /// <summary>He has reached the door of a shop. A closed one makes him think of something else.</summary>
    [ByName]
    public void OnArrivedTransferPoint()
    {
        if (CacheTransform is not { } me || PlayerUnitData is not { } record)
            return;
        var activity = Activity.Of(curExcuteAI);
        bool isShop = activity.ShopName != null;
        var entry = Minds.GetIndoorEnterPos(isShop ? activity.Place : BUILDING_NAME_ID.BN_LINGYUNDIAN);
        if (Vector3.Distance(me.Position, entry) > NearDoor)
        {
            StopExcuteAI();
            var way = new WalkPath(entry, me.Position);
            way.Completed += path => GoOnFromPath(entry, path);
            AStarPathManager.Instance.astarPath?.Search(way);
        }
        else if (isShop && Minds.CheckCanExcuteAI(curExcuteAI))
        {
            CurSceneID = GameConst.MainSceneID;
            OnHideHeadInfo(true);
            ShowModel(false);
        }
        else
        {
            StopExcuteAI();
            string text = isShop ? LuaHelper.GetDataTableManager()!.GetValueByTextTemplate(ClosedText).Replace("%s", activity.ShopName) : "";
            Heads.UpdateSpecDialogInfo(Uid, text, 3, IsLimitTalkUnit, false);
            AddAICooldown(curExcuteAI);
            (prevExcuteAI, record.excuteTime) = (curExcuteAI, 0);
            StartDelayCheckPrevAI(AfterClosedDoor(record), false, 2);
        }
    }

    E_AIType AfterClosedDoor(PlayerData record)
    {
        if (memory.IsHasQueExcuteAI())
            return memory.TryDeqSequeExcuteAI(out var next) ? next : E_AIType.Ramble;
        var resting = memory.GetCooldownAIList();
        if (record.schoolType == 2)
            resting.Add(E_AIType.ExperRisk);
        return Draw(record, resting);
    }

    void GoOnFromPath(Vector3 entry, WalkPath path)
    {
        if (CacheTransform is not { } me)
            return;
        if (path.Points.Count == 0)
        {
            EngineLog.Error($"寻路的路径无效，无法找到一个正确的路径；；；   {me.Position}   {entry}");
            return;
        }
        var point = path.Points[^1];
        me.LocalEuler = me.LocalEuler with { Y = Angles.Between(point, me.Position) - 180 };
        me.Position = point;
        CallLater(nameof(OnThroughFinish), 0.5f);
    }

    [ByName]
    void OnThroughFinish()
    {
        if (BehaviourTreeOwner is { IsRunning: false })
            StartExcuteAI(false);
    }

    /// <summary>Only the leader asks the server how the adventure went; the others wait.</summary>
    void EndAdventure(PlayerData record)
    {
        if (Team is not { } team || !team.IsLeadTeam(Uid))
            return;
        Store.SetTeamReqSettlement(teamId, true);
        if (record.curSceneId > 0)
            team.sceneId = record.curSceneId;
        Util.CallMethod("PlayerAIManager.ReqExperRisk", teamId, team.sceneId);
    }

    /// <summary>A member without an object does not hold up the others.</summary>
    bool HasGathered(PlayerTeamInfo team)
    {
        foreach (string member in team.GetMemberList())
        {
            if (member != "" && member != Uid && People.Find(member) is { isArrived: false })
                return false;
        }
        return true;
    }

    /// <summary>A doorman carries things between two buildings, and takes his time inside.</summary>
    void GoThroughGate(PlayerData record)
    {
        StopAllInvoke();
        record.lastStageId = record.lastStageId switch { 12 => 1, 1 => 12, var other => other };
        ShowModel(false);
        Heads.HideHeadInfo(Uid);
        if (IsInMainScene)
            CallLater(nameof(InvokeExcuteDoormanAI), Chance.Range(3.5f, 5.5f));
    }

    [ByName]
    void InvokeExcuteDoormanAI()
    {
        if (curExcuteAI != E_AIType.Doorman || Scene.sceneType != E_SceneType.Main || Scene.isInOtherSchoolScene || !IsInMainScene)
            return;
        ShowModel(true);
        ShowHead();
        StartExcuteAI(false);
    }
}
