namespace Client;

// Teams set off, break up, and are asked of the server.
sealed partial class PlayerAIManager
{
    const int LastPreviewId = PlayerDataMgr.LastPreviewId;

    readonly List<int> m_reqDeleteTeamIdList = [];

    /// <summary>Ends a team here, as the server has ended it or will. A squad stays, for its next way out.</summary>
    public void ForceDissTeam(int teamId, bool isInitSpawnPos)
    {
        RemoveReqDeleteTeamId(teamId);
        var store = PlayerDataMgr.Instance;
        if (!store.TryGetTeam(teamId, out var team))
            return;
        bool isInner = team.battleType == E_TeamBattleType.Inner;
        foreach (string uid in Members(team))
        {
            if (TeamMembers.IsElsewhere(uid, teamId))
                continue;
            if (!isInner)
                TeamMembers.SetFree(uid);
            if (People.Find(uid) is not { } unit)
                continue;
            unit.ClearTeamInvoke();
            if (unit.curExcuteAI is E_AIType.JoinTeam or E_AIType.ExperRisk)
                unit.ForceExcuteAI(E_AIType.Ramble, GameConst.MainSceneID, isInitSpawnPos);
        }
        team.ComeHome();
        if (isInner)
            return;
        store.RemoveTeamData(teamId);
        Util.CallMethod("CoatardManager.OnRemoveBattlearrayDetail", teamId);
    }

    /// <summary>Asks the server to end a team. A squad only comes home, with the members that the player plans by now.</summary>
    /// <param name="isInitOnline">Its members are at home at once.</param>
    [LuaBound]
    public void ReqDeleteTeam(int teamId, bool isInitOnline)
    {
        if (!PlayerDataMgr.Instance.TryGetTeam(teamId, out var team) || team.battleType != E_TeamBattleType.Inner)
        {
            LogUtil.LogWarning("PlayerAIManager.ReqDeleteTeam:请求队伍解散:" + teamId);
            AddReqDeleteTeamId(teamId);
            ReqDeleteTeamId(teamId);
            return;
        }
        team.ComeHome();
        bool isChanged = PlayerDataMgr.Instance.CheckPrevTeamMap(team, out var shiftMembers);
        ShiftAndUpdateTeamMember(shiftMembers, team, isChanged, isInitOnline);
        if (!isInitOnline)
        {
            Util.CallMethod("CoatardManager.OnRemoveBattlearrayDetail", teamId);
            return;
        }
        foreach (string uid in Members(team))
        {
            if (!PlayerDataMgr.Instance.TryGetData(uid, out var record) || TeamMembers.IsElsewhere(uid, teamId))
                continue;
            SendHome(record, isTold: record.aiType == E_AIType.ExperRisk);
            if (People.Find(uid) is not { } unit)
                continue;
            unit.riskLeftCycleTime = 0;
            unit.ForceExcuteAI(E_AIType.Ramble, GameConst.MainSceneID, true);
        }
    }

    /// <summary>Lets go of those who have lost their place in a squad, and tells the server who is in it now.</summary>
    /// <param name="shiftMembers">Who stood at the places that have changed; some of them may stand at another one.</param>
    public void ShiftAndUpdateTeamMember(List<string> shiftMembers, PlayerTeamInfo teamInfo, bool isChanged, bool isInitOnline)
    {
        if (!isChanged)
            return;
        foreach (string uid in shiftMembers)
        {
            if (uid == "" || teamInfo.IsExistInTeam(uid) || !PlayerDataMgr.Instance.TryGetData(uid, out var record)
                || TeamMembers.IsElsewhere(uid, teamInfo.teamId))
                continue;
            bool isAway = record.aiType == E_AIType.ExperRisk;
            SendHome(record, isTold: true);
            TeamMembers.SetFree(uid);
            if (People.Find(uid) is not { } unit)
                continue;
            unit.riskLeftCycleTime = 0;
            if (isInitOnline || isAway)
                unit.ForceExcuteAI(E_AIType.Ramble, GameConst.MainSceneID, true);
        }
        ReqCreateInnerTeam(teamInfo);
    }

    public void ReqCreateInnerTeam(PlayerTeamInfo teamInfo) =>
        ReqCreateInnerTeam(teamInfo.teamId, teamInfo.teamName, At(teamInfo, 0), At(teamInfo, 1), At(teamInfo, 2), At(teamInfo, 3));

    public void ReqCreateInnerTeam(int teamId, string teamName, string pos1, string pos2, string pos3, string pos4) =>
        ReqCreateBattleTeam(teamId, (uint)E_TeamBattleType.Inner, teamName, pos1, pos2, pos3, pos4, "");

    /// <summary>Not for a team that the server has been asked to end.</summary>
    public void ReqCreateOutTeam(PlayerTeamInfo teamInfo)
    {
        if (!m_reqDeleteTeamIdList.Contains(teamInfo.teamId))
            ReqCreateBattleTeam(teamInfo, E_TeamBattleType.Out);
    }

    public void ReqCreatePreviewTeam(PlayerTeamInfo teamInfo) => ReqCreateBattleTeam(teamInfo, E_TeamBattleType.Preview);

    public void ReqCreateBattleTeam(int teamId, uint battleType, string teamName, string pos1, string pos2, string pos3, string pos4, string pos5)
    {
        object?[] team = [teamId, battleType, teamName, pos1, pos2, pos3, pos4, pos5];
        Util.CallMethod("Game.OnReqCreateBattleTeam", [team]);
    }

    /// <summary>It is asked for again at each change of scene until the server has answered.</summary>
    public void AddReqDeleteTeamId(int teamId)
    {
        if (!m_reqDeleteTeamIdList.Contains(teamId))
            m_reqDeleteTeamIdList.Add(teamId);
    }

    public void RemoveReqDeleteTeamId(int teamId)
    {
        if (teamId > LastPreviewId)
            m_reqDeleteTeamIdList.Remove(teamId);
    }

    /// <summary>A team has gathered. The scripts know where it could go, and how strong each must be for that.</summary>
    void OnCheckCanTeamStartOff(int teamId, Vector3 pos)
    {
        if (!PlayerDataMgr.Instance.TryGetTeam(teamId, out var team))
            return;
        var members = new List<PlayerData>();
        foreach (string uid in Members(team))
        {
            if (PlayerDataMgr.Instance.TryGetData(uid, out var member))
                members.Add(member);
        }
        if (members.Count == 0)
            LogStrangers(team);
        var highest = members.MaxBy(member => member.level);
        var leader = members.Find(member => team.IsLeadTeam(member.uid ?? ""));
        if (Util.CallMethod("PlayerAIManager.IsCanGoToRiskByUuid", highest?.uid ?? "") is not [double target, double leastStrength, ..])
        {
            LogUtil.LogError($"The scripts name no adventure for team {teamId}, so it breaks up");
            ForceDissTeam(teamId, false);
        }
        else if (leader == null || members.Exists(member => member.strength < (int)leastStrength))
        {
            LogUtil.LogWarning("要前往历练的目标场景条件不满足，不能前往，准备解散：" + teamId + "   队长:" + leader);
            ForceDissTeam(teamId, false);
        }
        else
        {
            team.Leave((int)target, isFirst: false);
            LogUtil.LogWarning("历练的目标场景，准备前往：" + teamId + "   队长:" + team.sceneId);
            MsgEvent.Broadcast(Event_Name.OnPlayerTeamStartOff, teamId, pos);
            Util.CallMethod("PlayerAIManager.GoToTargetScene", (sbyte)E_AIType.ExperRisk, leader.name, leader.tempId, (int)target, leader.uid);
        }
    }

    static void LogStrangers(PlayerTeamInfo team)
    {
        LogUtil.LogError("PlayerAIManager.OnCheckCanTeamStartOff---》队伍数据可能有误，找不到最高等级的弟子:" + team.teamId);
        for (int i = 0; i < team.GetMemberList().Count; i++)
        {
            string uid = At(team, i);
            LogUtil.LogError("队伍中的弟子:" + i + "  " + uid + "  数据:" + PlayerDataMgr.Instance.ContainsData(uid));
        }
    }

    void ForgetDeletions() => m_reqDeleteTeamIdList.Clear();

    void AskForDeletionsAgain() => Array.ForEach(m_reqDeleteTeamIdList.ToArray(), ReqDeleteTeamId);

    static void ReqDeleteTeamId(int teamId) => Util.CallMethod("Game.OnReqDeleteTeamId", (uint)teamId);

    void SendHome(PlayerData record, bool isTold)
    {
        record.curSceneId = GameConst.MainSceneID;
        if (isTold)
            ReqUpdatePlayState(record.uid ?? "", E_AIType.Ramble, record.curSceneId);
        record.aiType = E_AIType.Ramble;
    }

    /// <summary>A copy, as members may leave while it is walked.</summary>
    static string[] Members(PlayerTeamInfo team) => [.. team.GetMemberList().Where(uid => uid != "")];

    static string At(PlayerTeamInfo team, int slot) => team.GetMemberList().ElementAtOrDefault(slot) ?? "";

    void ReqCreateBattleTeam(PlayerTeamInfo team, E_TeamBattleType type) => ReqCreateBattleTeam(
        team.teamId, (uint)type, team.teamName, At(team, 0), At(team, 1), At(team, 2), At(team, 3), At(team, 4));
}
