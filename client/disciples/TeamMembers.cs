namespace Client;

/// <summary>
/// Who belongs to which team. His unit's teamId says it, and his record's isExistTeam whether he counts as away with it; both change
/// here alone. What people get wrong: a team that is over keeps its members' uids until the server has deleted it, and they may have
/// joined others by then.
/// </summary>
static class TeamMembers
{
    const int LastPreviewId = PlayerDataMgr.LastPreviewId;

    static PlayerDataMgr Store => PlayerDataMgr.Instance;

    static PlayerAIManager Minds => LuaHelper.GetPlayerAIManager()!;

    public static void Join(PlayerUnitCtrl unit, int teamId) => unit.teamId = teamId;

    /// <summary>He may still belong to his team when he does not count as away any more.</summary>
    public static void SetAway(PlayerData record, bool isAway) => record.isExistTeam = isAway;

    /// <summary>He belongs to no team any more, and counts no team's time.</summary>
    public static void SetFree(string uuid)
    {
        if (Store.TryGetData(uuid, out var record))
            SetAway(record, false);
        if (People.Find(uuid) is not { } unit)
            return;
        Join(unit, -1);
        unit.ClearTeamInvoke();
    }

    /// <summary>Finds the team of somebody who does not know it.</summary>
    public static void LookUp(PlayerUnitCtrl unit, PlayerData record)
    {
        Join(unit, Store.TryGetTeamId(record.uid ?? "", true));
        if (unit.teamId < 0)
            SetAway(record, false);
    }

    /// <summary>A team may end without a word to its members, as after a fight. That of a squad is made again when it is needed.</summary>
    public static void FreeIfOver(PlayerUnitCtrl unit)
    {
        if (unit.teamId > LastPreviewId && !Store.HasTeam(unit.teamId) && !Store.TryGetPrevTeamByMapTeam(unit.teamId, out _))
            SetFree(unit.PlayerUnitData?.uid ?? "");
    }

    /// <summary>Whether he has joined others since he was in this team.</summary>
    public static bool IsElsewhere(string uuid, int teamId)
    {
        int present = People.Find(uuid)?.teamId ?? Store.TryGetTeamId(uuid, true);
        return present > LastPreviewId && present != teamId;
    }

    /// <summary>Takes somebody out of all his teams. Without its leader a team breaks up: nobody else counts its time or travels.</summary>
    public static void LeaveAll(string uuid)
    {
        SetFree(uuid);
        foreach (var squad in Store.GetAllPreviewTeam().Where(squad => squad.IsExistInTeam(uuid)).ToArray())
        {
            squad.RemoveTeamMember(uuid);
            Minds.ReqCreatePreviewTeam(squad);
        }
        foreach (var team in Store.GetAllTeam().Values.Where(team => team.IsExistInTeam(uuid)).ToArray())
            Leave(team, uuid);
    }

    /// <summary>Whoever is called away from his team leaves it, or the others would wait for him.</summary>
    public static void LeaveWaiting(PlayerUnitCtrl unit)
    {
        if (unit.curExcuteAI is not (E_AIType.JoinTeam or E_AIType.ExperRisk) || !Store.TryGetTeam(unit.teamId, out var team))
            return;
        SetFree(unit.PlayerUnitData!.uid!);
        Leave(team, unit.PlayerUnitData.uid!);
    }

    static void Leave(PlayerTeamInfo team, string uuid)
    {
        bool wasLead = team.IsLeadTeam(uuid);
        team.RemoveTeamMember(uuid);
        if (wasLead)
            Adventures.Abandon(team);
    }
}
