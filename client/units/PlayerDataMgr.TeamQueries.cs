using System.Diagnostics.CodeAnalysis;

namespace Client;

/// <summary>Questions about teams. For an unknown id the answer is no.</summary>
public sealed partial class PlayerDataMgr
{
    readonly List<PlayerTeamInfo> freeTeams = [];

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
}
