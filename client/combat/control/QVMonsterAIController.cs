namespace Client;

/// <summary>Leads a monster or a boss against the disciples.</summary>
[InContent, LuaBound]
public partial class QVMonsterAIController : QVAIController
{
    public override void OnStart() => TakeSide("Enemy", GameConst.EnemyTag, E_UnitType.Monster, E_ObjectType.NormalMonster);

    /// <summary>The fight begins for this monster.</summary>
    public void ManualNofityEnterCombat()
    {
        EnsureStarted();
        if (AIFSMMgr.CurFSMState == E_AIFSMState.Dead)
            return;
        if (!BeginCombat(E_TeamUnitType.Player))
        {
            LogUtil.Log($"找不到任意玩家 停止攻击:{setUpPos}   {cacheTranform}");
            return;
        }
        LogUtil.Log($"怪物开始可以发射的技能:{SkillMgr.GetFirstFireSkillId()}   {SharingBlackboard.trackGO}   {cacheTranform}");
        ChangeState(E_AIFSMState.Chasing, null);
    }

    /// <summary>A monster takes the first pose that its model has, whatever is asked for.</summary>
    public override void ChangeState(E_AIFSMState state, object? stateParams)
    {
        if (AIFSMMgr.CurFSMState == state)
            return;
        StopNav();
        AIFSMMgr.ChangeState(state == E_AIFSMState.Attacking && !IsCanAttack ? E_AIFSMState.Meditate : state, null);
    }

    /// <summary>A cell near the one where it appeared.</summary>
    public override Vector3 GetRandomPatrolPoint()
    {
        if (!MonsterDataMgr.Instance.ContainsData(uuid))
        {
            LogUtil.LogError("在怪物数据管理器中尝试去获取不存在的怪物数据，请检查是否怪物数据被清除or传入的uuid错误：" + uuid);
            return Vector3.Zero;
        }
        var grid = QVCombatGridMgr.Instance;
        int homeRow = grid.GetRowByIndex(initHoldIndex), homeColumn = grid.GetColumnByIndex(initHoldIndex);
        int row = homeRow + Chance.Range(-2, 2), column = homeColumn + Chance.Range(-3, 3);
        if (grid.GetGridIndex(row, column) == holdGridIndex)
            (row, column) = (homeRow, homeColumn);
        return grid.GetWorldCenterPos(row, column, ModelPointAnchor.Center);
    }
}

/// <summary>Leads the boss whom all schools fight together.</summary>
[InContent, LuaBound]
public sealed class QVWorldBossAIController : QVMonsterAIController
{
    public override void OnStart() => TakeSide("Enemy", GameConst.EnemyTag, E_UnitType.Monster, E_ObjectType.WorldBoss);
}
