namespace Client;

/// <summary>What the player has one disciple do.</summary>
static class DiscipleOrders
{
    const int HealingRoom = (int)E_SceneIDType.HuanYangDian;

    /// <param name="func">Called once the purchase is over.</param>
    public static void Buy(string uuid, E_AIType aiType, LuaFunction? func)
    {
        if (People.Find(uuid) is not { } unit)
        {
            func?.Dispose();
            return;
        }
        TeamMembers.LeaveWaiting(unit);
        unit.ExcuteForceBuyAI(aiType, func);
    }

    /// <param name="aiType">-1: whatever he does.</param>
    public static void FailToBuy(string uuid, int aiType)
    {
        if (People.Find(uuid) is not { } unit)
            return;
        EngineLog.Plain("ObjectMangaer.ExcuteAIResultFailure--->AI执行结果失败：" + aiType + "   " + uuid);
        unit.ExcuteAIResultFailure(aiType == -1 ? unit.curExcuteAI : (E_AIType)aiType);
    }

    /// <summary>Sends somebody to be healed; there is nothing else that he can be made to do here.</summary>
    public static void Heal(string uuid, E_AIType aiType)
    {
        if (People.Find(uuid) is not { } unit)
        {
            LogUtil.LogWarning("ForceExcuteAI:要执行的目标修真者不存在。" + uuid + "  aiType:" + aiType);
            return;
        }
        if (aiType != E_AIType.Healing)
            return;
        TeamMembers.LeaveWaiting(unit);
        unit.ForceExcuteAI(E_AIType.Healing, HealingRoom, true);
    }

    /// <summary>He has changed his school and cannot go with his team.</summary>
    public static void ChangeSchool(string uuid)
    {
        if (People.Find(uuid) is not { curExcuteAI: E_AIType.JoinTeam } unit)
            return;
        unit.StopExcuteAI();
        if (unit.teamId > PlayerDataMgr.LastPreviewId && !PlayerDataMgr.Instance.TryGetTeam(unit.teamId, out _))
            LogUtil.LogWarning("ObjectManager.NotifyChangeSchoolTypeSuccess:尝试去获取一个不存在的队伍数据:" + unit.teamId);
        TeamMembers.LeaveAll(uuid);
        unit.ForceExcuteAI(E_AIType.Ramble, E_AIType.ExperRisk, GameConst.MainSceneID);
    }

    /// <summary>The camera goes with him, when he is here.</summary>
    /// <param name="followOffset">From him to the point in the middle of the view.</param>
    public static void Follow(string uuid, int sceneID, Vector3 followOffset)
    {
        if (sceneID <= 0)
            LogUtil.LogError("StartTrackPlayerPos--->要追踪的修真者目标场景数据有误:" + uuid + "  " + sceneID);
        else if (sceneID == LuaHelper.GetSceneManager()!.sceneID && People.Find(uuid)?.Transform is { ChildCount: > 0 } disciple)
            CameraController.Instance?.SetFollowTarget(disciple, followOffset, false, ConsiderAxis.Y);
    }
}
