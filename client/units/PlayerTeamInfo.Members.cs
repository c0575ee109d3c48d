namespace Client;

/// <summary>Who joins, leaves and changes places.</summary>
public sealed partial class PlayerTeamInfo
{
    static readonly E_RaceType[] FightingOrder = [E_RaceType.SunFighter, E_RaceType.SwordGod, E_RaceType.MoonRanger, E_RaceType.Arcane];

    /// <summary>Takes the first free place; without one nothing happens.</summary>
    public void AddTeamMember(string? uuid, E_RaceType race)
    {
        if (string.IsNullOrEmpty(uuid))
            return;
        int pos = m_posUuidList.IndexOf("");
        if (pos < 0)
            return;
        SetLead(uuid);
        (m_posUuidList[pos], m_racePosList[pos]) = (uuid, race);
        memberCount++;
        LogUtil.Log($"{teamId}：新加入队伍的弟子:{uuid} 加入的位置:{pos}  当前队伍数量:{memberCount}");
    }

    /// <summary>Counts even when somebody stood there.</summary>
    /// <param name="race">Unknown: as his record says.</param>
    public void AddTeamMember(int pos, string? uuid, E_RaceType race)
    {
        if (string.IsNullOrEmpty(uuid))
            return;
        SetLead(uuid);
        (m_posUuidList[pos], m_racePosList[pos]) = (uuid, RaceOf(uuid, race));
        memberCount++;
        LogUtil.Log($"添加队伍成员:{teamId}  uuid:{uuid}   memberCount:{memberCount}");
    }

    /// <summary>Whoever takes the lead's place leads. An empty uid frees the place.</summary>
    /// <param name="race">Unknown: as his record says.</param>
    /// <param name="pos">From 0, though GetPos counts from 1.</param>
    public void ReplaceTeamMember(int pos, string? uuid, E_RaceType race)
    {
        uuid ??= "";
        string before = m_posUuidList[pos];
        LogUtil.Log($"替换队伍成员:{teamId}   uuid:{uuid}  之前pos:{pos}  count:{m_posUuidList.Count}");
        if (leadUuid.Length == 0 || before == leadUuid)
            leadUuid = uuid;
        (m_posUuidList[pos], m_racePosList[pos]) = (uuid, RaceOf(uuid, race));
        if (before.Length > 0 && before == uuid)
            return;
        isDataChanged = true;
        memberCount += (uuid.Length > 0 ? 1 : 0) - (before.Length > 0 ? 1 : 0);
    }

    /// <summary>False for somebody who is not in the team.</summary>
    public bool ReplaceRacePosInfo(string uuid, E_RaceType race)
    {
        int pos = m_posUuidList.IndexOf(uuid);
        if (pos >= 0)
            m_racePosList[pos] = race;
        return pos >= 0;
    }

    public void RemoveTeamMember(string? uuid)
    {
        int pos = string.IsNullOrEmpty(uuid) ? -1 : m_posUuidList.IndexOf(uuid);
        if (pos >= 0)
            Free(pos);
    }

    /// <summary>Ends the gathering too.</summary>
    /// <param name="pos">From 0, though GetPos counts from 1.</param>
    public void RemoveTeamMemberByPos(int pos)
    {
        if (pos < 0 || pos >= m_posUuidList.Count)
        {
            LogUtil.LogWarning("要删除的队伍成员位置溢出，" + pos);
            return;
        }
        Free(pos);
        durationTime = 0;
    }

    /// <summary>Forgets all but its id, and becomes the team of a squad.</summary>
    internal void BeSquad(string name, params string[] uuids)
    {
        int id = teamId;
        Reset();
        (teamId, teamName) = (id, name);
        FillSquad(uuids);
    }

    /// <summary>The squad's members in place of those who are there.</summary>
    internal void FillSquad(params string[] uuids)
    {
        InitInfo();
        (battleType, memberCount, leadUuid) = (E_TeamBattleType.Inner, 0, "");
        for (int i = 0; i < uuids.Length; i++)
            AddTeamMember(i, uuids[i], E_RaceType.Unknown);
    }

    /// <summary>In the order in which races stand in a fight, front to back. Free places stay where they are.</summary>
    public void SortRacePos()
    {
        int[] taken = [.. Enumerable.Range(0, m_posUuidList.Count).Where(pos => m_posUuidList[pos].Length > 0)];
        var sorted = taken.Select(pos => (Uuid: m_posUuidList[pos], Race: m_racePosList[pos]))
            .OrderBy(member => (uint)Array.IndexOf(FightingOrder, member.Race)).ToArray();
        for (int i = 0; i < taken.Length; i++)
            (m_posUuidList[taken[i]], m_racePosList[taken[i]]) = sorted[i];
    }

    void Free(int pos)
    {
        if (m_posUuidList[pos] == leadUuid)
            leadUuid = "";
        (m_posUuidList[pos], m_racePosList[pos]) = ("", E_RaceType.Unknown);
        memberCount--;
    }

    static E_RaceType RaceOf(string uuid, E_RaceType race) =>
        race == E_RaceType.Unknown && PlayerDataMgr.Instance.TryGetData(uuid, out var disciple) ? disciple.raceType : race;
}
