using System.Diagnostics.CodeAnalysis;

namespace Client;

/// <summary>The squads that the player plans, and the team that goes out for each.</summary>
public sealed partial class PlayerDataMgr
{
    const int InnerOffset = 101;

    readonly List<PlayerTeamInfo> m_previewTeamList = [];

    public List<PlayerTeamInfo> GetAllPreviewTeam() => m_previewTeamList;

    /// <summary>Behind all others. One is passed over when somebody else's team has the id that its own would get.</summary>
    public int NewPreviewTeamId()
    {
        int id = m_previewTeamList.Select(team => team.teamId).DefaultIfEmpty(0).Max() + 1;
        while (HasTeam(GetInnerIdByPrevId(id)))
            id++;
        return id;
    }

    public PlayerTeamInfo CreatePreviewTeam()
    {
        var team = PlayerTeamInfo.CreateObject();
        (team.teamId, team.battleType) = (NewPreviewTeamId(), E_TeamBattleType.Preview);
        m_previewTeamList.Add(team);
        return team;
    }

    public void AddPreviewTeamData(PlayerTeamInfo team)
    {
        if (team.teamId > LastPreviewId)
            LogUtil.LogError("PlayerDataMgr.AddPreviewTeamData:Add preview team id is not greater than 100. " + team.teamId);
        else if (!TryGetPreviewTeam(team.teamId, out _))
            m_previewTeamList.Add(team);
    }

    /// <summary>The team that goes out for a squad, made when there is none. -1 has none.</summary>
    public PlayerTeamInfo? CreateInnerTeamByPrev(int prevTeamId)
    {
        if (prevTeamId == -1)
            return null;
        int id = GetInnerIdByPrevId(prevTeamId);
        return TryGetTeam(id, out var team) ? team : Make(id, E_TeamBattleType.Inner);
    }

    public bool TryGetPreviewTeam(int id, [NotNullWhen(true)] out PlayerTeamInfo? team) =>
        (team = m_previewTeamList.Find(team => team.teamId == id)) != null;

    public PlayerTeamInfo? GetPreviewTeam(int id)
    {
        if (!TryGetPreviewTeam(id, out var team))
            LogUtil.LogWarning("PlayerDataMgr.GetTeam:*尝试去获取一个不存在的小队队伍信息*****:" + id);
        return team;
    }

    public PlayerTeamInfo? GetPreviewTeamById(int innerId) => TryGetPrevTeamByMapTeam(innerId, out var team) ? team : null;

    public bool TryGetPrevTeamByMapTeam(int innerId, [NotNullWhen(true)] out PlayerTeamInfo? team) =>
        TryGetPreviewTeam(GetPreviewIdByInnerId(innerId), out team);

    public bool TryGetTeamByPrevId(int prevId, [NotNullWhen(true)] out PlayerTeamInfo? team) =>
        TryGetTeam(GetInnerIdByPrevId(prevId), out team);

    public int GetInnerIdByPrevId(int id) => id + InnerOffset;

    public int GetPreviewIdByInnerId(int id) => id - InnerOffset;

    public bool IsExistPreviewTeam(string uuid) => TryGetPreviewTeamId(uuid) != -1;

    public int TryGetPreviewTeamId(string uuid) => m_previewTeamList.Find(team => team.IsExistInTeam(uuid))?.teamId ?? -1;

    /// <summary>Puts the members of a squad into the team that goes out for it. Whether that changed it.</summary>
    /// <param name="shiftMembers">Who stood at the places that changed. Some may only have moved to another one.</param>
    public bool CheckPrevTeamMap(PlayerTeamInfo inner, out List<string> shiftMembers)
    {
        shiftMembers = [];
        if (!TryGetPrevTeamByMapTeam(inner.teamId, out var preview))
            return false;
        var (planned, present) = (preview.GetMemberList(), inner.GetMemberList());
        if (planned.Count != present.Count)
        {
            LogUtil.LogError($"PlayerDataMgr.CheckPrevTeamMap:The two teams are not equal in number:{planned.Count}   {present.Count}");
            return false;
        }
        for (int pos = 0; pos < planned.Count; pos++)
        {
            if (planned[pos] == present[pos])
                continue;
            shiftMembers.Add(present[pos]);
            inner.ReplaceTeamMember(pos, planned[pos], E_RaceType.Unknown);
        }
        return shiftMembers.Count > 0;
    }

    void ClearPreviewTeams()
    {
        foreach (var team in m_previewTeamList)
            team.Destroy();
        m_previewTeamList.Clear();
    }
}
