namespace Client;

// A team's way: it rides off, the server makes it real, it is away, it comes home. The leader alone travels in earnest.
public sealed partial class PlayerUnitCtrl
{
    const float WingSpan = 3.2f;

    /// <summary>The team leaves, and he with it.</summary>
    void OnPlayerTeamStartOff(int teamId, Vector3 pos)
    {
        if (teamId != this.teamId || PlayerUnitData is not { } record)
            return;
        ClearTeamInvoke();
        StopExcuteAI();
        bool hasArrived = isArrived;
        isArrived = false;
        if (curExcuteAI == E_AIType.ExperRisk)
            return;
        load.Drop();
        curExcuteAI = record.aiType = E_AIType.JoinTeam;
        // whoever can be seen on his way is taken up where he is
        if (!hasArrived && !(CanRide && IsShown))
            PutOnGround(QVAIUtil.GetRandomJoinTeamPos());
        if (IsInMainScene)
            RideWithModel(pos + PlaceInFlight());
        else
            OnRideMoveEnd(true);
    }

    /// <summary>Asks the server to confirm his team, or goes on gathering.</summary>
    public void ReqCreateRealityTeamData()
    {
        if (curExcuteAI != E_AIType.JoinTeam || PlayerUnitData is not { } record)
            return;
        record.aiType = E_AIType.JoinTeam;
        if (Team is not { } team)
        {
            GoOnGathering();
            return;
        }
        if (team.isReqCreateReality)
            return;
        StopExcuteAI();
        if (!team.isStartOff && !team.isReality)
        {
            GoOnGathering();
            return;
        }
        if (!team.isStartOff || !team.IsLeadTeam(Uid))
            return;
        if (team.battleType != E_TeamBattleType.Inner)
        {
            if (team.isReality)
                return;
            team.Ask(true);
            Minds.ReqCreateOutTeam(team);
        }
        else if (team.sceneId >= 1)
        {
            if (team.isReality)
            {
                MsgEvent.Broadcast(Event_Name.OnCreatePlayerTeamSuccess, teamId);
                return;
            }
            team.Ask(true);
            Minds.ReqCreateInnerTeam(team);
        }
    }

    void GoOnGathering()
    {
        m_isInitTargetSceneInfo = false;
        OnCheckTargetScene();
        StartExcuteAI(true);
    }

    /// <summary>The server knows his team now, which is away from here on.</summary>
    void OnCreatePlayerTeamSuccess(int teamId)
    {
        if (teamId != this.teamId || PlayerUnitData is not { } record || Team is not { } team)
            return;
        StopExcuteAI();
        TeamMembers.SetAway(record, true);
        DestroyRide();
        OnHideHeadInfo(true);
        ShowModel(false);
        record.curSceneId = CurSceneID = team.sceneId;
        SetOut(record, team.IsLeadTeam(Uid));
    }

    /// <summary>A squad of the player's gathers for its adventure.</summary>
    void OnDispatchInnerTeamExperRisk(int teamId, PlayerTeamInfo team, int gotoSceneID)
    {
        if (PlayerUnitData is not { } record || !team.IsExistInTeam(Uid))
            return;
        TeamMembers.Join(this, teamId);
        StopExcuteAI();
        ReqUpdatePlayerAIInfo(E_AIType.ExperRisk, CurSceneID, false);
        Prepare(record, E_AIType.JoinTeam, true);
    }

    /// <summary>A squad of the player's is away at once.</summary>
    public void InnerTeamDirExperRisk(int teamId, int gotoSceneID, bool isLead)
    {
        if (PlayerUnitData is not { } record)
            return;
        StopAllInvoke();
        StopExcuteAI();
        DestroyRide();
        OnHideHeadInfo(false);
        ShowModel(false);
        TeamMembers.Join(this, teamId);
        CurSceneID = record.curSceneId = gotoSceneID;
        SetOut(record, isLead);
    }

    void SetOut(PlayerData record, bool isLead)
    {
        load.Drop();
        (record.aiType, riskLeftCycleTime) = (E_AIType.ExperRisk, 0);
        ReqUpdatePlayerAIInfo(E_AIType.ExperRisk, CurSceneID, false);
        if (isLead)
            StartCheckExcuteAI(E_AIType.ExperRisk);
        else
            curExcuteAI = E_AIType.ExperRisk;
    }

    /// <summary>The team comes home beaten.</summary>
    /// <param name="isForce">Only if teamId is his team.</param>
    public void OnExperRiskFailure(int teamId, bool isForce)
    {
        if (isForce && teamId != this.teamId)
            return;
        EndWithTeam();
        AddAICooldown(E_AIType.ExperRisk);
    }

    /// <summary>The team comes home.</summary>
    /// <param name="pos">Where it lands, each a little beside the others.</param>
    public void OnExperRiskSuccess(int teamId, int sceneLv, Vector3 pos)
    {
        if (teamId != this.teamId || PlayerUnitData is not { } record)
            return;
        var landing = OnGround(pos + PlaceInFlight());
        EndWithTeam();
        PutInSky(new Vector3(Chance.Range(-19f, 76), Chance.Range(-7.5f, 32), Chance.Range(170f, 220)));
        prevExcuteAI = E_AIType.ExperRisk;
        AddAICooldown(E_AIType.ExperRisk);
        PreLoadAI(E_AIType.Ramble, false);
        ResetSequeExcuteAI();
        CurSceneID = GameConst.MainSceneID;
        if (IsInMainScene)
            RideWithModel(landing);
        else if (Scene.sceneType is not (E_SceneType.Transcript or E_SceneType.ExperTask))
            CheckExcuteNextAI();
        ReqUpdatePlayerAIInfo(record.aiType, CurSceneID, true);
    }

    /// <summary>Beside the others of his team, so that the mounts have room for their wings.</summary>
    Vector3 PlaceInFlight()
    {
        int place = Team?.GetRealityPos(Uid) ?? 1;
        return new Vector3((place / 2 - 1) * WingSpan, 0, place % 2 * WingSpan);
    }

    /// <summary>A squad stays together at home.</summary>
    void EndWithTeam()
    {
        if (Team is not { battleType: E_TeamBattleType.Inner })
            TeamMembers.SetFree(Uid);
        riskLeftCycleTime = -1;
        StopExcuteAI();
    }
}
