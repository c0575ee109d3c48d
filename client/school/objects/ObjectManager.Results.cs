namespace Client;

/// <summary>How activities went that needed the server, and teams that come home or break up.</summary>
public sealed partial class ObjectManager
{
    const int HealingRoom = (int)E_SceneIDType.HuanYangDian;

    public void ExcuteAIResultSuccess(string uuid, E_AIType aiType, bool isInSameIndoor, int npcId, int buyItemId, int costCurrencyCount) =>
        UnitOf(uuid)?.ExcuteAIResultSuccess(aiType, isInSameIndoor, npcId, buyItemId, costCurrencyCount);

    /// <param name="aiType">-1: whatever he does.</param>
    public void ExcuteAIResultFailure(string uuid, int aiType)
    {
        if (UnitOf(uuid) is not { } unit)
            return;
        EngineLog.Plain("ObjectMangaer.ExcuteAIResultFailure--->AI执行结果失败：" + aiType + "   " + uuid);
        unit.ExcuteAIResultFailure(aiType == -1 ? unit.curExcuteAI : (E_AIType)aiType);
    }

    /// <param name="func">Called once the purchase is over.</param>
    public void ExcuteForceBuyAI(string uuid, E_AIType aiType, LuaFunction? func)
    {
        if (UnitOf(uuid) is not { } unit)
        {
            func?.Dispose();
            return;
        }
        LeaveWaitingTeam(unit);
        unit.ExcuteForceBuyAI(aiType, func);
    }

    public void ExcuteSaleItemSuccess(string uuid) => UnitOf(uuid)?.ExcuteSaleItemSuccess();

    /// <summary>Sends somebody to be healed; there is nothing else that he can be made to do here.</summary>
    public void ForceExcuteAI(string uuid, E_AIType aiType)
    {
        if (UnitOf(uuid) is not { } unit)
        {
            LogUtil.LogWarning("ForceExcuteAI:要执行的目标修真者不存在。" + uuid + "  aiType:" + aiType);
            return;
        }
        if (aiType != E_AIType.Healing)
            return;
        LeaveWaitingTeam(unit);
        unit.ForceExcuteAI(E_AIType.Healing, HealingRoom, true);
    }

    /// <summary>Whoever is called away from his team leaves it, or the others would wait for him.</summary>
    void LeaveWaitingTeam(PlayerUnitCtrl unit)
    {
        if (unit.curExcuteAI is not (E_AIType.JoinTeam or E_AIType.ExperRisk) || !PlayerDataMgr.Instance.TryGetTeam(unit.teamId, out var team))
            return;
        SetFree(unit.PlayerUnitData!.uid!);
        Leave(team, unit.PlayerUnitData.uid!);
    }

    /// <summary>A team has been successful and comes home.</summary>
    /// <param name="itemTb">What it brings is the scripts' business.</param>
    public void ExcuteExperRiskSuccess(int teamId, int sceneId, int sceneLv, LuaTable? itemTb)
    {
        itemTb?.Dispose();
        if (!PlayerDataMgr.Instance.TryGetTeam(teamId, out var team))
            LogUtil.LogWarning("ObjectManager.ExcuteExperRiskSuccess:尝试去获取一个不存在的队伍数据:" + teamId);
        else if (team.teamId == teamId)
        {
            ComeHome(team, sceneLv);
            PlayerAIMgr.ReqDeleteTeam(teamId, false);
        }
    }

    public void ExcuteExperRiskFailure(int teamId, int sceneLv, bool isNotException)
    {
        if (!PlayerDataMgr.Instance.TryGetTeam(teamId, out var team) || team.teamId != teamId)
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
        PlayerAIMgr.ReqDeleteTeam(teamId, false);
    }

    /// <summary>Calls back the team of a disciple.</summary>
    public void RecallTeamMembers(string uuid)
    {
        if (PlayerDataMgr.Instance.GetAllTeam().Values.FirstOrDefault(team => !team.IsAtHome && team.IsExistInTeam(uuid)) is not { } found)
            return;
        found.isRecall = true;
        RemoveTeamData(found.teamId);
    }

    /// <summary>Ends a team at once; its members are in the school again.</summary>
    [LuaHidden]
    public void RemoveTeamData(int teamId)
    {
        if (!PlayerDataMgr.Instance.TryGetTeam(teamId, out var team) || team.teamId != teamId)
            return;
        foreach (var unit in UnitsOf(team))
        {
            unit.PlayerUnitData!.isExistTeam = false;
            unit.riskLeftCycleTime = 0;
            unit.StopExcuteAI();
            unit.ForceExcuteAI(E_AIType.Ramble, GameConst.MainSceneID, true);
        }
        PlayerAIMgr.ReqDeleteTeam(teamId, false);
    }

    /// <summary>A disciple has changed his school and cannot go with his team.</summary>
    public void NotifyChangeSchoolTypeSuccess(string uuid)
    {
        if (UnitOf(uuid) is not { curExcuteAI: E_AIType.JoinTeam } unit)
            return;
        unit.StopExcuteAI();
        if (unit.teamId > PlayerDataMgr.LastPreviewId && !PlayerDataMgr.Instance.TryGetTeam(unit.teamId, out _))
            LogUtil.LogWarning("ObjectManager.NotifyChangeSchoolTypeSuccess:尝试去获取一个不存在的队伍数据:" + unit.teamId);
        LeaveTeams(uuid);
        unit.ForceExcuteAI(E_AIType.Ramble, E_AIType.ExperRisk, GameConst.MainSceneID);
    }

    /// <summary>All land at the same place.</summary>
    void ComeHome(PlayerTeamInfo team, int sceneLv)
    {
        int teamId = team.teamId;
        team.isReqSettlement = false;
        var place = QVAIUtil.GetRandomExperComebackPos();
        foreach (var unit in UnitsOf(team))
            unit.OnExperRiskSuccess(teamId, sceneLv, place);
    }

    /// <summary>A copy, as teams may break up while it is walked.</summary>
    List<PlayerUnitCtrl> UnitsOf(PlayerTeamInfo team) => [.. team.GetMemberList().Select(UnitOf).OfType<PlayerUnitCtrl>()];
}
