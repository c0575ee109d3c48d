namespace Client;

// Finding a team, or founding one that gathers. Who founds it counts the time.
public sealed partial class PlayerUnitCtrl
{
    const int CheckEvery = 5, GatheringTime = 120, MostMembers = 4, NearLevel = 10;
    const int UsualTime = 60;

    /// <summary>With this many a team may leave early, in the last minute.</summary>
    const int EnoughMembers = 4, LastMinute = 60;

    void CheckJoinTeam()
    {
        if (PlayerUnitData is not { aiType: E_AIType.JoinTeam, isHasHandleNeed: false } || m_isWaitStartOff)
            return;
        if (teamId < 0)
            StartSearchMatchTeam();
        else if (LeadsTeam && Team is { isStartOff: false, battleType: E_TeamBattleType.Out })
            CountTime();
    }

    void StartSearchMatchTeam()
    {
        if (!IsMatchingTeam(Store.GetAllFreeTeam(true)))
            ManualCreateTeam();
    }

    /// <summary>Joins the first team that he fits into. Whether he is in one now.</summary>
    bool IsMatchingTeam(List<PlayerTeamInfo> teamDatas)
    {
        if (teamId > LastPreviewTeam)
            return true;
        if (PlayerUnitData is not { isHasHandleNeed: false } record || FirstFit(teamDatas, record) is not { } found)
            return false;
        TeamMembers.Join(this, found.teamId);
        bool isFull = Store.JoinTeam(teamId, Uid, record.raceType);
        StopExcuteAI();
        PreLoadAI(E_AIType.JoinTeam, !isFull);
        if (isFull)
            LeaveTogether();
        return true;
    }

    static PlayerTeamInfo? FirstFit(List<PlayerTeamInfo> teams, PlayerData disciple)
    {
        foreach (var team in teams)
        {
            if (Fits(team, disciple))
                return team;
        }
        return null;
    }

    static bool Fits(PlayerTeamInfo team, PlayerData disciple) =>
        team is { memberCount: <= MostMembers, isTemp: false, battleType: not E_TeamBattleType.Inner }
        && (!Store.TryGetData(team.GetLeadUuid(), out var lead) || Math.Abs(lead.level - disciple.level) <= NearLevel);

    void ManualCreateTeam()
    {
        TeamMembers.Join(this, Store.CreateTeam(Uid, PlayerUnitData!.raceType, UsualTime, E_TeamBattleType.Out, -1));
        if (Team is not { } team)
            return;
        if (Store.IsTeamMemberFull(teamId))
        {
            team.Leave();
            LeaveTogether();
            return;
        }
        team.Gather(GatheringTime, Util.GetServerTime());
        CountTime();
    }

    void CountTime()
    {
        m_isWaitStartOff = true;
        CallEvery(nameof(OnStartCheckTeamInfo), CheckEvery, CheckEvery);
    }

    [ByName]
    void OnStartCheckTeamInfo()
    {
        if (Team is not { } team)
            return;
        if (team.durationTime <= LastMinute && team.memberCount >= EnoughMembers)
        {
            team.Leave();
            LeaveTogether();
        }
        else if (!team.isStartOff)
        {
            Store.CheckTeamComplete(teamId, CheckEvery);
        }
    }

    void LeaveTogether()
    {
        StopExcuteAI();
        ClearTeamInvoke();
        MsgEvent.Broadcast(Event_Name.OnCheckCanTeamStartOff, teamId, QVAIUtil.GetRandomExperStartOffPos());
    }

    /// <summary>Nobody counts the time of his team any more.</summary>
    public void ClearTeamInvoke()
    {
        m_isWaitStartOff = false;
        CancelCalls(nameof(OnStartCheckTeamInfo));
    }

    /// <summary>Seconds since his adventure began.</summary>
    public float GetRiskDurationTime() => BehaviourTreeOwner?.Elapsed ?? 0;

    /// <summary>Seconds until his adventure is over.</summary>
    public float GetRiskRemainTime() => BehaviourTreeOwner?.Tree?.LocalBoard.TryGet("LeftCycleTime", out float left) == true ? left : 0;
}
