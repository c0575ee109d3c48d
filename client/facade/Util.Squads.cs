namespace Client;

/// <summary>How the player plans his squads.</summary>
static partial class Util
{
    /// <summary>Preview teams have the ids up to this one.</summary>
    const int LastPreviewTeam = PlayerDataMgr.LastPreviewId;

    /// <summary>Changes a squad, or makes a new one for an unknown id. A team of it that is at home changes too.</summary>
    [LuaBound]
    public static void RefreshPrevTeamInfo(LuaTable? tempTb)
    {
        if (tempTb == null)
            return;
        using (tempTb)
        {
            var store = PlayerDataMgr.Instance;
            if (!store.TryGetPreviewTeam(tempTb.Whole("m_battlearray_id"), out var squad))
                squad = store.CreatePreviewTeam();
            squad.teamName = tempTb.Text("name");
            int id = store.GetInnerIdByPrevId(squad.teamId);
            bool isChanged = Replace(squad, tempTb, out var displaced);
            bool isFree = Join(squad, id);
            foreach (string uuid in displaced)
                Release(uuid, id);
            if (isChanged || !squad.isReality)
                LuaHelper.GetPlayerAIManager()!.ReqCreatePreviewTeam(squad);
            if (!isFree || !store.TryGetTeam(id, out var team) || team.isStartOff || team.isReqCreateReality)
                return;
            isChanged = store.CheckPrevTeamMap(team, out var shiftMembers);
            Log("小队映射的内门队伍还未出去历练，直接更新内门队伍信息:" + id + "   " + isChanged);
            LuaHelper.GetPlayerAIManager()!.ShiftAndUpdateTeamMember(shiftMembers, team, isChanged, false);
        }
    }

    /// <param name="displaced">Who has no place any more.</param>
    static bool Replace(PlayerTeamInfo squad, LuaTable plan, out List<string> displaced)
    {
        displaced = [];
        bool isChanged = false;
        int places = Math.Min(plan.Whole("memberCount"), squad.GetMemberList().Count);
        for (int i = 0; i < places; i++)
        {
            string uuid = plan.Text($"m_battlearray_pos{i + 1}"), before = squad.GetMemberList()[i];
            if (uuid == before)
                continue;
            squad.ReplaceTeamMember(i, uuid, E_RaceType.Unknown);
            isChanged = true;
            if (before.Length > 0)
                displaced.Add(before);
        }
        displaced.RemoveAll(squad.IsExistInTeam);
        return isChanged;
    }

    /// <summary>Members who belong to nobody belong to the squad's team from now on. Whether all do, and are at home.</summary>
    static bool Join(PlayerTeamInfo squad, int id)
    {
        bool isFree = true;
        foreach (string uuid in squad.GetMemberList())
        {
            if (People.Find(uuid) is not { } unit)
                continue;
            bool isAway = unit.curExcuteAI is E_AIType.ExperRisk or E_AIType.JoinTeam;
            if (unit.teamId < 0 && !isAway)
                TeamMembers.Join(unit, id);
            else if (unit.teamId != id || isAway)
                isFree = false;
        }
        return isFree;
    }

    /// <summary>He may have joined another team since.</summary>
    static void Release(string uuid, int id)
    {
        if (People.Find(uuid) is not { } unit || unit.teamId != id || unit.curExcuteAI is E_AIType.ExperRisk or E_AIType.JoinTeam)
            return;
        TeamMembers.SetFree(uuid);
    }
}
