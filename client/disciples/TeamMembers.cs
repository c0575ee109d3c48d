namespace Client;

/// <summary>Who leaves a team, and what becomes of it without him.</summary>
static class TeamMembers
{
    static PlayerAIManager Minds => LuaHelper.GetPlayerAIManager()!;

    /// <summary>He belongs to no team any more. Nobody else says so, or record, unit and teams would tell different things.</summary>
    public static void SetFree(string uuid)
    {
        if (PlayerDataMgr.Instance.TryGetData(uuid, out var disciple))
            disciple.isExistTeam = false;
        if (People.Find(uuid) is { } unit)
            unit.teamId = -1;
    }

    /// <summary>Takes somebody out of all his teams. Without its leader a team breaks up: nobody else counts its time or travels.</summary>
    public static void LeaveAll(string uuid)
    {
        var store = PlayerDataMgr.Instance;
        SetFree(uuid);
        foreach (var squad in store.GetAllPreviewTeam().Where(squad => squad.IsExistInTeam(uuid)).ToArray())
        {
            squad.RemoveTeamMember(uuid);
            Minds.ReqCreatePreviewTeam(squad);
        }
        foreach (var team in store.GetAllTeam().Values.Where(team => team.IsExistInTeam(uuid)).ToArray())
            Leave(team, uuid);
    }

    /// <summary>Whoever is called away from his team leaves it, or the others would wait for him.</summary>
    public static void LeaveWaiting(PlayerUnitCtrl unit)
    {
        if (unit.curExcuteAI is not (E_AIType.JoinTeam or E_AIType.ExperRisk) || !PlayerDataMgr.Instance.TryGetTeam(unit.teamId, out var team))
            return;
        SetFree(unit.PlayerUnitData!.uid!);
        Leave(team, unit.PlayerUnitData.uid!);
    }

    static void Leave(PlayerTeamInfo team, string uuid)
    {
        bool wasLead = team.IsLeadTeam(uuid);
        team.RemoveTeamMember(uuid);
        if (wasLead && team.isStartOff)
            Adventures.Abandon(team);
        else if (wasLead)
            Minds.ForceDissTeam(team.teamId, false);
    }
}
