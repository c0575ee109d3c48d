using System.Diagnostics.CodeAnalysis;

namespace Client;

/// <summary>
/// Teams by id: 1 to 100 are the player's plans and lie in a list of their own, 102 to 201 the squads made from them, and from
/// 111 on each new team gets the next id that is free and that no squad will need.
/// </summary>
public sealed partial class PlayerDataMgr
{
    /// <summary>Squads have ids up to this, teams larger ones.</summary>
    internal const int LastPreviewId = 100;

    const int IssuedFrom = 110, FullTeam = 5;

    readonly Dictionary<int, PlayerTeamInfo> m_teamDataDict = [];
    readonly List<PlayerTeamInfo> freeTeams = [];
    readonly int m_limitMaxTeamId = int.MaxValue;
    int m_curMaxTeamId, m_maxTeamDurationTime = 300;

    public int MaxTeamPerson => FullTeam;

    /// <summary>Seconds that a new team gathers.</summary>
    public int MaxTeamDuration => m_maxTeamDurationTime;

    public int NewTeamId()
    {
        do
        {
            if (m_curMaxTeamId >= m_limitMaxTeamId - 1)
                m_curMaxTeamId = 0;
            m_curMaxTeamId += m_curMaxTeamId < IssuedFrom ? IssuedFrom + 1 : 1;
        }
        while (m_teamDataDict.ContainsKey(m_curMaxTeamId) || TryGetPrevTeamByMapTeam(m_curMaxTeamId, out _));
        return m_curMaxTeamId;
    }

    /// <summary>A team that is known already stays.</summary>
    public void AddTeamData(int teamId, PlayerTeamInfo team)
    {
        if (teamId <= LastPreviewId)
            AddPreviewTeamData(team);
        else if (m_teamDataDict.TryAdd(teamId, team))
            m_curMaxTeamId = Math.Max(m_curMaxTeamId, teamId);
    }

    public void RemoveTeamData(int teamId)
    {
        if (m_teamDataDict.Remove(teamId, out var team))
            team.Destroy();
    }

    /// <param name="teamId">-1: a new one.</param>
    public int CreateTeam(string uuid, E_RaceType race, int duration, E_TeamBattleType battleType, int teamId)
    {
        if (teamId == -1)
            teamId = NewTeamId();
        if (m_teamDataDict.ContainsKey(teamId))
            LogUtil.LogError("创建的队伍ID已经存在，创建时出现相同的队伍ID:" + teamId);
        else
            CreateTeam(teamId, duration, battleType).AddTeamMember(uuid, race);
        return teamId;
    }

    /// <summary>The team of that id, made when there is none.</summary>
    public PlayerTeamInfo CreateTeam(int teamId, int duration, E_TeamBattleType battleType)
    {
        if (m_teamDataDict.TryGetValue(teamId, out var known))
            return known;
        m_maxTeamDurationTime = duration;
        var team = Make(teamId, battleType);
        team.Gather(duration);
        return team;
    }

    public PlayerTeamInfo CreateTeam(E_TeamBattleType battleType, bool isTemp)
    {
        var team = Make(NewTeamId(), battleType);
        team.isTemp = isTemp;
        return team;
    }

    /// <summary>Of disciples who are known. A full team leaves at once.</summary>
    public int CreateTeam(List<string> uuids)
    {
        var team = Make(NewTeamId(), E_TeamBattleType.Out);
        foreach (string uuid in uuids)
        {
            if (TryGetData(uuid, out var disciple))
                team.AddTeamMember(uuid, disciple.raceType);
            else
                LogUtil.LogError("CreateTeam：队伍中该修真者的数据不存在，请检查是否Uuid错误，" + uuid);
        }
        int id = team.teamId;
        if (team.memberCount >= FullTeam)
            StartOff(team);
        else
            team.Gather(m_maxTeamDurationTime);
        return id;
    }

    /// <summary>Whether the team is full now, and leaves.</summary>
    public bool JoinTeam(int teamId, string uuid, E_RaceType race)
    {
        if (!m_teamDataDict.TryGetValue(teamId, out var team))
            team = Make(teamId, E_TeamBattleType.None);
        team.AddTeamMember(uuid, race);
        if (team.memberCount < FullTeam)
            return false;
        team.Leave();
        return true;
    }

    /// <summary>A step of the gathering. When its time is over, or the team is full, it may leave.</summary>
    public void CheckTeamComplete(int teamId, float elapsed)
    {
        if (!m_teamDataDict.TryGetValue(teamId, out var team) || team.durationTime <= 0)
            return;
        team.durationTime -= elapsed;
        if (team.durationTime <= 0 || team.memberCount >= FullTeam)
            StartOff(team);
    }

    /// <summary>A minute less to gather; true when the team need not wait any longer.</summary>
    public bool IsTeamComlete(int teamId)
    {
        if (!m_teamDataDict.TryGetValue(teamId, out var team))
            return false;
        if (team.durationTime > 0 && (team.durationTime -= 60) <= 0)
            return true;
        return team.memberCount >= FullTeam;
    }

    /// <summary>Disciples who come online in a team that the server knows: their team is on its way to this scene. -1 for others.</summary>
    public int CheckInitOnlineInTeam(string uuid, int gotoSceneID, E_RaceType race)
    {
        if (m_teamDataDict.Values.FirstOrDefault(team => team.isReality && team.IsExistInTeam(uuid)) is not { } team)
            return -1;
        team.ReplaceRacePosInfo(uuid, race);
        team.sceneId = gotoSceneID;
        return team.teamId;
    }

    // Questions about teams. For an unknown id the answer is no.

    public Dictionary<int, PlayerTeamInfo> GetAllTeam() => m_teamDataDict;

    public bool TryGetTeam(int teamId, [NotNullWhen(true)] out PlayerTeamInfo? team) => m_teamDataDict.TryGetValue(teamId, out team);

    public PlayerTeamInfo? GetTeam(int teamId)
    {
        if (!m_teamDataDict.TryGetValue(teamId, out var team))
            LogUtil.LogWarning("PlayerDataMgr.GetTeam:尝试去获取一个不存在的队伍信息:" + teamId);
        return team;
    }

    public void SetTeamGoToScene(int teamId, int sceneId)
    {
        if (m_teamDataDict.TryGetValue(teamId, out var team))
            team.sceneId = sceneId;
    }

    public void SetTeamReqSettlement(int teamId, bool isReqSettlement)
    {
        if (m_teamDataDict.TryGetValue(teamId, out var team))
            team.Settle(isReqSettlement);
    }

    public bool HasTeam(int teamId) => m_teamDataDict.ContainsKey(teamId);

    public bool IsTeamMemberFull(int teamId) => m_teamDataDict.GetValueOrDefault(teamId)?.memberCount >= FullTeam;

    public bool IsLeadTeam(int teamId, string uuid) => m_teamDataDict.GetValueOrDefault(teamId)?.IsLeadTeam(uuid) == true;

    public bool IsStartOffTeam(int teamId) => m_teamDataDict.GetValueOrDefault(teamId)?.isStartOff == true;

    public bool IsRealityTeamData(int teamId) => m_teamDataDict.GetValueOrDefault(teamId)?.isReality == true;

    public bool IsExistInTeam(string uuid)
    {
        foreach (var team in m_teamDataDict.Values)
        {
            if (team.IsExistInTeam(uuid))
                return true;
        }
        return false;
    }

    /// <summary>Whether one of these is in a team that the server knows.</summary>
    public bool CheckOnlineInTeam(params ReadOnlySpan<string> uuids)
    {
        foreach (string uuid in uuids)
        {
            foreach (var team in m_teamDataDict.Values)
            {
                if (!string.IsNullOrEmpty(uuid) && team.isReality && team.IsExistInTeam(uuid))
                    return true;
            }
        }
        return false;
    }

    /// <summary>The team of a disciple, -1 for none.</summary>
    /// <param name="isIgnoreTemp">False looks at temporary teams alone.</param>
    public int TryGetTeamId(string uuid, bool isIgnoreTemp)
    {
        foreach (var (id, team) in m_teamDataDict)
        {
            if (team.isTemp != isIgnoreTemp && team.IsExistInTeam(uuid))
                return id;
        }
        return -1;
    }

    /// <summary>Teams that still take somebody.</summary>
    /// <param name="isIgnoreInner">Only then are there any.</param>
    /// <returns>A list that holds until the next call.</returns>
    public List<PlayerTeamInfo> GetAllFreeTeam(bool isIgnoreInner)
    {
        freeTeams.Clear();
        foreach (var team in m_teamDataDict.Values)
        {
            if (isIgnoreInner && team.teamId > LastPreviewId && team.memberCount < FullTeam && !team.isStartOff)
                freeTeams.Add(team);
        }
        return freeTeams;
    }

    static void StartOff(PlayerTeamInfo team)
    {
        team.Leave();
        MsgEvent.Broadcast(Event_Name.OnCheckCanTeamStartOff, team.teamId, QVAIUtil.GetRandomExperStartOffPos());
    }

    PlayerTeamInfo Make(int teamId, E_TeamBattleType battleType)
    {
        var team = PlayerTeamInfo.CreateObject();
        (team.teamId, team.battleType) = (teamId, battleType);
        m_teamDataDict[teamId] = team;
        return team;
    }

    void ClearTeams()
    {
        foreach (var team in m_teamDataDict.Values)
            team.Destroy();
        m_teamDataDict.Clear();
        m_curMaxTeamId = 0;
    }
}
