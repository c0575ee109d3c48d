using System.Runtime.CompilerServices;

namespace Client;

/// <summary>Teams that the player sends out and calls back, and their way home.</summary>
static class Adventures
{
    const int Sent = 5;

    static PlayerDataMgr Store => PlayerDataMgr.Instance;

    static PlayerAIManager Minds => LuaHelper.GetPlayerAIManager()!;

    /// <summary>Those of one squad go as this squad, others as a new team.</summary>
    /// <param name="isFirst">The first adventure of a team takes another time.</param>
    /// <param name="uuids">Who stands at each of the first five places; empty for nobody.</param>
    public static void Send(int gotoSceneID, bool isFirst, string[] uuids)
    {
        if (!TryFindSquad(uuids, out var squad) || IsSomebodyTaken(uuids, squad))
            return;
        PlayerTeamInfo team;
        if (squad == null)
        {
            team = Store.CreateTeam(E_TeamBattleType.Out, false);
            for (int i = 0; i < Sent; i++)
                team.AddTeamMember(i, uuids[i], E_RaceType.Unknown);
        }
        else
        {
            team = Store.CreateInnerTeamByPrev(squad.teamId)!;
            string[] before = [.. team.GetMemberList(), .. squad.GetMemberList()];
            for (int i = 0; i < Sent; i++)
                team.ReplaceTeamMember(i, uuids[i], E_RaceType.Unknown);
            BringInLine(squad, team);
            foreach (string uuid in before.Where(uuid => !team.IsExistInTeam(uuid)))
                Release(uuid, team.teamId);
        }
        if (isFirst)
            Minds.RemoveAllReqExcuteAI();
        team.Leave(gotoSceneID, isFirst);
        team.Confirm();
        SendOut(team);
    }

    /// <summary>The server knows a team now.</summary>
    public static void Confirm(int teamId)
    {
        if (!Store.TryGetTeam(teamId, out var team))
            return;
        object?[] details = [teamId, .. team.GetMemberList().Take(6), team.teamName];
        if (team.isStartOff)
        {
            team.Confirm();
            MsgEvent.Broadcast(Event_Name.OnCreatePlayerTeamSuccess, teamId);
        }
        Util.CallMethod("CoatardManager.OnBattlearrayDetails", [details]);
    }

    /// <summary>A team has been successful and comes home.</summary>
    public static void Succeed(int teamId, int sceneLv)
    {
        if (!Store.TryGetTeam(teamId, out var team))
        {
            LogUtil.LogWarning("ObjectManager.ExcuteExperRiskSuccess:尝试去获取一个不存在的队伍数据:" + teamId);
        }
        else if (team.teamId == teamId)
        {
            ComeHome(team, sceneLv);
            Minds.ReqDeleteTeam(teamId, false);
        }
    }

    public static void Fail(int teamId, int sceneLv)
    {
        if (!Store.TryGetTeam(teamId, out var team) || team.teamId != teamId)
            return;
        try
        {
            ComeHome(team, sceneLv);
        }
        catch (Exception error)
        {
            LogUtil.LogError("历练失败异常:" + teamId + "   " + team.sceneId + "   " + team.teamId + "  Error:" + error.Message);
            return;
        }
        LogUtil.LogWarning("ObjectManager.ExcuteExperRiskFailure:请求队伍解散:" + teamId);
        Minds.ReqDeleteTeam(teamId, false);
    }

    /// <summary>Calls back the team of a disciple.</summary>
    public static void Recall(string uuid)
    {
        if (Store.GetAllTeam().Values.FirstOrDefault(team =>
            !team.IsAtHome && team.IsExistInTeam(uuid) && !TeamMembers.IsElsewhere(uuid, team.teamId)) is not { } found)
            return;
        found.Recall();
        Abandon(found);
    }

    /// <summary>Ends a team at once; its members are in the school again.</summary>
    public static void Abandon(PlayerTeamInfo team)
    {
        if (team.IsAtHome || team is { isTemp: true } or { durationTime: > 0 })
        {
            // a squad's members do what they like there; of a side in a fight, or a team that gathers, the server has never heard
            Minds.ForceDissTeam(team.teamId, false);
            return;
        }
        foreach (var unit in People.Of(team))
        {
            if (TeamMembers.IsElsewhere(unit.PlayerUnitData!.uid!, team.teamId))
                continue;
            TeamMembers.SetAway(unit.PlayerUnitData, false);
            unit.riskLeftCycleTime = 0;
            unit.StopExcuteAI();
            unit.ForceExcuteAI(E_AIType.Ramble, GameConst.MainSceneID, true);
        }
        Minds.ReqDeleteTeam(team.teamId, false);
    }

    /// <summary>For the scripts, who may ask for a team that has gone.</summary>
    public static PlayerTeamInfo? Find(int teamId, [CallerMemberName] string asked = "")
    {
        if (!Store.TryGetTeam(teamId, out var team))
            LogUtil.LogWarning($"ObjectManager.{asked}:尝试去获取一个不存在的队伍数据:{teamId}");
        return team;
    }

    /// <summary>All land at the same place.</summary>
    static void ComeHome(PlayerTeamInfo team, int sceneLv)
    {
        int teamId = team.teamId;
        team.Settle(false);
        var place = QVAIUtil.GetRandomExperComebackPos();
        foreach (var unit in People.Of(team))
            unit.OnExperRiskSuccess(teamId, sceneLv, place);
    }

    /// <summary>The squad that some of them belong to, if any. False when they come from two.</summary>
    static bool TryFindSquad(string[] uuids, out PlayerTeamInfo? squad)
    {
        squad = null;
        string first = "";
        foreach (var planned in Store.GetAllPreviewTeam())
        {
            if (planned.GetMemberList().Find(uuid => uuid.Length > 0 && uuids.Contains(uuid)) is not { } member)
                continue;
            if (squad == null)
            {
                (squad, first) = (planned, member);
                continue;
            }
            LogUtil.LogError("ObjectManager.NotifyInnerTeamExperRisk:要派遣的队伍里存在两个不同小队:"
                + Store.GetInnerIdByPrevId(squad.teamId) + "   " + Store.GetInnerIdByPrevId(planned.teamId));
            foreach (var (id, uuid) in new[] { (squad.teamId, first), (planned.teamId, member) })
                LogUtil.LogError($"第{id}小队存在的成员-->uuid:{uuid}   {(Store.TryGetData(uuid, out var record) ? record : null)}");
            return false;
        }
        return true;
    }

    static bool IsSomebodyTaken(string[] uuids, PlayerTeamInfo? squad)
    {
        int own = squad == null ? -1 : Store.GetInnerIdByPrevId(squad.teamId);
        foreach (var team in Store.GetAllTeam().Values.Where(team => team.teamId != own && !team.IsAtHome))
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
    static void BringInLine(PlayerTeamInfo squad, PlayerTeamInfo team)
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
            Minds.ReqCreatePreviewTeam(squad);
    }

    /// <summary>He may have joined another team since.</summary>
    static void Release(string uuid, int teamId)
    {
        if (People.Find(uuid) is not { } unit || unit.teamId != teamId)
            return;
        bool isAway = unit.curExcuteAI is E_AIType.JoinTeam or E_AIType.ExperRisk;
        TeamMembers.SetFree(uuid);
        if (!isAway)
            return;
        LogUtil.LogError("ObjectManager.NotifyInnerTeamExperRisk:派遣历练的修真者之前在小队中的状态是组队或者历练。" + unit.PlayerUnitData);
        unit.ForceExcuteAI(E_AIType.Ramble, GameConst.MainSceneID, true);
    }

    static void SendOut(PlayerTeamInfo team)
    {
        string lead = team.GetLeadUuid();
        foreach (var unit in People.Of(team).Where(unit => unit.curExcuteAI != E_AIType.ExperRisk))
            unit.InnerTeamDirExperRisk(team.teamId, team.sceneId, unit.PlayerUnitData!.uid == lead);
        if (!Store.TryGetData(lead, out var leader))
            return;
        if (team.battleType == E_TeamBattleType.Inner)
            Minds.ReqCreateInnerTeam(team);
        else
            Minds.ReqCreateOutTeam(team);
        LogUtil.LogWarning("NotifyInnerTeamExperRisk：请求创建队伍" + team.teamId + "  " + leader + "   " + team.battleType + "   " + team.isDataChanged);
        Util.CallMethod("PlayerAIManager.GoToTargetScene", (int)E_AIType.ExperRisk, leader.name, leader.tempId, team.sceneId, leader.uid);
    }
}
