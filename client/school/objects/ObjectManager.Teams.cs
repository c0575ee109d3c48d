namespace Client;

/// <summary>Teams that the player sends out, and what the server says about teams.</summary>
public sealed partial class ObjectManager
{
    const int Sent = 5;

    /// <summary>Sends up to five disciples on an adventure. Those of one squad go as this squad, others as a new team.</summary>
    /// <param name="isFirst">The first adventure of a team takes another time.</param>
    /// <param name="pos1">Who stands at each place; empty for nobody.</param>
    public void NotifyInnerTeamExperRisk(int gotoSceneID, bool isFirst, string pos1, string pos2, string pos3, string pos4, string pos5)
    {
        string[] uuids = [pos1 ?? "", pos2 ?? "", pos3 ?? "", pos4 ?? "", pos5 ?? ""];
        if (!TryFindSquad(uuids, out var squad) || IsSomebodyTaken(uuids, squad))
            return;
        var store = PlayerDataMgr.Instance;
        PlayerTeamInfo team;
        if (squad == null)
        {
            team = store.CreateTeam(E_TeamBattleType.Out, false);
            for (int i = 0; i < Sent; i++)
                team.AddTeamMember(i, uuids[i], E_RaceType.Unknown);
        }
        else
        {
            team = store.CreateInnerTeamByPrev(squad.teamId)!;
            string[] before = [.. team.GetMemberList(), .. squad.GetMemberList()];
            for (int i = 0; i < Sent; i++)
                team.ReplaceTeamMember(i, uuids[i], E_RaceType.Unknown);
            BringInLine(squad, team);
            foreach (string uuid in before.Where(uuid => !team.IsExistInTeam(uuid)))
                Release(uuid, team.teamId);
        }
        team.isFirstTran = isFirst;
        if (isFirst)
            PlayerAIMgr.RemoveAllReqExcuteAI();
        (team.sceneId, team.isReality, team.isStartOff) = (gotoSceneID, true, true);
        SendOut(team);
    }

    public void UpdateInnerTeamData(int teamId, string teamName, string pos1, string pos2, string pos3, string pos4, string pos5, string pos6)
    {
        if (!PlayerDataMgr.Instance.TryGetTeam(teamId, out var team))
        {
            LogUtil.LogWarning("ObjectManager.UpdateInnerTeamData:尝试去获取一个不存在的队伍数据:" + teamId);
            return;
        }
        team.Reset();
        (team.teamId, team.teamName) = (teamId, teamName);
        Fill(team, pos1, pos2, pos3, pos4, pos5, pos6);
    }

    public void NofityCreateInnerTeamResult(int teamId, string pos1, string pos2, string pos3, string pos4, string pos5, string pos6)
    {
        if (PlayerDataMgr.Instance.TryGetTeam(teamId, out var team))
            Fill(team, pos1, pos2, pos3, pos4, pos5, pos6);
        else
            LogUtil.LogWarning("ObjectManager.NofityCreateInnerTeamResult:尝试去获取一个不存在的队伍数据:" + teamId);
    }

    /// <summary>The server knows a team now.</summary>
    public void NotifyCreateTeamResult(bool result, int teamId)
    {
        if (!PlayerDataMgr.Instance.TryGetTeam(teamId, out var team))
            return;
        object?[] details = [teamId, .. team.GetMemberList().Take(6), team.teamName];
        if (team.isStartOff)
        {
            team.isReality = true;
            MsgEvent.Broadcast(Event_Name.OnCreatePlayerTeamSuccess, teamId);
        }
        Util.CallMethod("CoatardManager.OnBattlearrayDetails", [details]);
    }

    /// <summary>Place by place; empty for nobody.</summary>
    public List<string> GetOutTeamMembers(int teamId)
    {
        if (PlayerDataMgr.Instance.TryGetTeam(teamId, out var team))
            return team.GetMemberList();
        LogUtil.LogWarning("ObjectManager.GetOutTeamMembers:尝试去获取一个不存在的队伍数据:" + teamId);
        return [];
    }

    public string GetLeadTeamUuid(int teamId)
    {
        if (PlayerDataMgr.Instance.TryGetTeam(teamId, out var team))
            return team.GetLeadUuid();
        LogUtil.LogWarning("ObjectManager.GetLeadTeamUuid:尝试去获取一个不存在的队伍数据:" + teamId);
        return "";
    }

    /// <summary>Takes somebody out of all his teams. Without its leader a team breaks up: nobody else counts its time or travels.</summary>
    internal void LeaveTeams(string uuid)
    {
        var store = PlayerDataMgr.Instance;
        SetFree(uuid);
        foreach (var squad in store.GetAllPreviewTeam().Where(squad => squad.IsExistInTeam(uuid)).ToArray())
        {
            squad.RemoveTeamMember(uuid);
            PlayerAIMgr.ReqCreatePreviewTeam(squad);
        }
        foreach (var team in store.GetAllTeam().Values.Where(team => team.IsExistInTeam(uuid)).ToArray())
            Leave(team, uuid);
    }

    void Leave(PlayerTeamInfo team, string uuid)
    {
        bool wasLead = team.IsLeadTeam(uuid);
        team.RemoveTeamMember(uuid);
        if (wasLead && team.isStartOff)
            RemoveTeamData(team.teamId);
        else if (wasLead)
            PlayerAIMgr.ForceDissTeam(team.teamId, false);
    }

    /// <summary>The squad that some of them belong to, if any. False when they come from two.</summary>
    static bool TryFindSquad(string[] uuids, out PlayerTeamInfo? squad)
    {
        squad = null;
        string first = "";
        foreach (var planned in PlayerDataMgr.Instance.GetAllPreviewTeam())
        {
            if (planned.GetMemberList().Find(uuid => uuid.Length > 0 && uuids.Contains(uuid)) is not { } member)
                continue;
            if (squad == null)
            {
                (squad, first) = (planned, member);
                continue;
            }
            var store = PlayerDataMgr.Instance;
            LogUtil.LogError("ObjectManager.NotifyInnerTeamExperRisk:要派遣的队伍里存在两个不同小队:"
                + store.GetInnerIdByPrevId(squad.teamId) + "   " + store.GetInnerIdByPrevId(planned.teamId));
            foreach (var (id, uuid) in new[] { (squad.teamId, first), (planned.teamId, member) })
                LogUtil.LogError($"第{id}小队存在的成员-->uuid:{uuid}   {(store.TryGetData(uuid, out var record) ? record : null)}");
            return false;
        }
        return true;
    }

    static bool IsSomebodyTaken(string[] uuids, PlayerTeamInfo? squad)
    {
        int own = squad == null ? -1 : PlayerDataMgr.Instance.GetInnerIdByPrevId(squad.teamId);
        foreach (var team in PlayerDataMgr.Instance.GetAllTeam().Values.Where(team => team.teamId != own && !team.IsAtHome))
        {
            if (team.GetMemberList().Find(uuid => uuid.Length > 0 && uuids.Contains(uuid)) is not { } member)
                continue;
            foreach (string uuid in team.GetMemberList())
                LogUtil.Log("当前队伍成员:teamId:" + team.teamId + " uuid:" + uuid);
            LogUtil.LogError("NotifyInnerTeamExperRisk：派遣历练队伍失败,要派遣历练的修真者已经存在于其他队伍中：teamId:" + team.teamId + "  uuid:" + member);
            return true;
        }
        return false;
    }

    /// <summary>Whoever goes belongs to the squad from now on, and whoever stays does not.</summary>
    void BringInLine(PlayerTeamInfo squad, PlayerTeamInfo team)
    {
        var members = team.GetMemberList();
        bool isChanged = false;
        for (int i = 0; i < members.Count; i++)
        {
            if (squad.GetMemberList()[i] == members[i])
                continue;
            isChanged = true;
            squad.ReplaceTeamMember(i, members[i], E_RaceType.Unknown);
        }
        if (isChanged)
            PlayerAIMgr.ReqCreatePreviewTeam(squad);
    }

    /// <summary>He may have joined another team since.</summary>
    void Release(string uuid, int teamId)
    {
        if (UnitOf(uuid) is not { } unit || unit.teamId != teamId)
            return;
        bool isAway = unit.curExcuteAI is E_AIType.JoinTeam or E_AIType.ExperRisk;
        SetFree(uuid);
        if (!isAway)
            return;
        LogUtil.LogError("ObjectManager.NotifyInnerTeamExperRisk:派遣历练的修真者之前在小队中的状态是组队或者历练。" + unit.PlayerUnitData);
        unit.ForceExcuteAI(E_AIType.Ramble, GameConst.MainSceneID, true);
    }

    void SendOut(PlayerTeamInfo team)
    {
        string lead = team.GetLeadUuid();
        foreach (var unit in UnitsOf(team).Where(unit => unit.curExcuteAI != E_AIType.ExperRisk))
            unit.InnerTeamDirExperRisk(team.teamId, team.sceneId, unit.PlayerUnitData!.uid == lead);
        if (!PlayerDataMgr.Instance.TryGetData(lead, out var leader))
            return;
        if (team.battleType == E_TeamBattleType.Inner)
            PlayerAIMgr.ReqCreateInnerTeam(team);
        else
            PlayerAIMgr.ReqCreateOutTeam(team);
        LogUtil.LogWarning("NotifyInnerTeamExperRisk：请求创建队伍" + team.teamId + "  " + leader + "   " + team.battleType + "   " + team.isDataChanged);
        Util.CallMethod("PlayerAIManager.GoToTargetScene", (int)E_AIType.ExperRisk, leader.name, leader.tempId, team.sceneId, leader.uid);
    }

    static void Fill(PlayerTeamInfo team, params string[] uuids)
    {
        team.InitInfo();
        (team.battleType, team.memberCount, team.leadUuid) = (E_TeamBattleType.Inner, 0, "");
        for (int i = 0; i < uuids.Length; i++)
            team.AddTeamMember(i, uuids[i], E_RaceType.Unknown);
    }
}
