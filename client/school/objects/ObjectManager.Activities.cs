namespace Client;

// What the scripts, whom the server tells, pass on about activities.
public sealed partial class ObjectManager
{
    public void ActivityStart(int actType, int actId, object? param1, object? param2) =>
        ActivityMgr.Instance.ActivityStart((ACTIVITY_TYPE)actType, actId, param1, param2);

    public void ActivityEnd(int actType) => ActivityMgr.Instance.ActivityEnd((ACTIVITY_TYPE)actType);

    /// <param name="isKillByMe">The last blow on the boss will be the player's.</param>
    public void JoinInActivity(int actType, bool isKillByMe)
    {
        ActivityMgr.Instance.isKillByMe = isKillByMe;
        ActivityMgr.Instance.JoinInActivity((ACTIVITY_TYPE)actType);
    }

    public void RemoveActivity(int actType) => ActivityMgr.Instance.RemoveActivity((ACTIVITY_TYPE)actType);

    public void RefreshActivityParams(int actType, int actId, object? param1, object? param2, object? param3) =>
        ActivityMgr.Instance.RefreshActivityParam((ACTIVITY_TYPE)actType, actId, [param1, param2, param3]);

    public void UpdateActivityCombatyUnitHP(int actType, long damageValue) =>
        ActivityMgr.Instance.UpdateCombatUnitHP((ACTIVITY_TYPE)actType, damageValue);

    /// <summary>The player leaves the boss, and sees what he has done to it. A battle that is decided comes to its end at once.</summary>
    public void StopAllWorldBossBattle()
    {
        ActivityMgr.Instance.StopAllAttackAction();
        LuaHelper.GetSpawnerManager()?.StopCalcuRoundDamage();
        uint enemy = QVGlobalData.Instance.ChallengeEnemyCharOid;
        if (enemy != 0 && TranscriptMgr.Instance.IsSimulRoundCombat && RobotDataMgr.Instance.GetSchoolDatas(enemy) is { } battle)
        {
            if (battle.ForceEndRoundResult())
                MsgEvent.Broadcast(Event_Name.OnPauseCombat, true);
            return;
        }
        RobotDataMgr.Instance.RemoveOtherSchoolData(enemy);
        ActivityMgr.Instance.TryGetActivityData(ACTIVITY_TYPE.AT_WORLDBOSS, out var boss);
        Util.CallMethod("ActivityManager.ShowBossHurtTip", boss?.actId ?? 0);
    }
}
