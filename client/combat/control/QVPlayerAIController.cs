/*
 * Takes one unit of a school from its place in the line-up into the fight. A trigger event sends
 * it to that place; the start event leads, at once or after a delay, to DelayBrcaostStartCombat,
 * which begins the chase through ChangeState. The members share unitType and isPVP, which decide
 * which line-up is the enemy's and in which store a record is looked up.
 */
using System.Diagnostics.CodeAnalysis;

namespace Client;

/// <summary>Leads a disciple in a fight; robots, who are disciples of other schools, too.</summary>
[InContent, LuaBound]
public partial class QVPlayerAIController : QVAIController
{
    const float BeginsAfter = 0.5f;

    /// <summary>
    /// Whatever is not Player counts as Robot here, None included; OnStart therefore passes a
    /// definite type to TakeSide.
    /// </summary>
    E_TeamUnitType OwnSide => unitType == E_UnitType.Player ? E_TeamUnitType.Player : E_TeamUnitType.Robot;

    /// <summary>
    /// Without isPVP the enemy is Monster for both kinds of unit; with it, Player and Robot face
    /// each other.
    /// </summary>
    E_TeamUnitType EnemySide => !isPVP ? E_TeamUnitType.Monster : unitType == E_UnitType.Player ? E_TeamUnitType.Robot : E_TeamUnitType.Player;

    /// <summary>
    /// A type that was set beforehand is kept; only None becomes Player.
    /// </summary>
    public override void OnStart() =>
        TakeSide("Player", GameConst.CombatPlayerTag, unitType == E_UnitType.None ? E_UnitType.Player : unitType, E_ObjectType.Player);

    /// <summary>The line-up of the other side.</summary>
    public TeamSetUpData GetEnemySetUpData() => QVCombatMgr.Instance.GetOrCreateSetUpData(EnemySide);

    /// <summary>The line-up of its own side.</summary>
    public TeamSetUpData GetFriendlySetUpData() => QVCombatMgr.Instance.GetOrCreateSetUpData(OwnSide);

    /// <summary>The fight begins for this one.</summary>
    public void ManualNofityEnterCombat() => DelayBrcaostStartCombat();

    /// <summary>Goes at an enemy; without one it stays where it is.</summary>
    [ByName]
    public void DelayBrcaostStartCombat()
    {
        EnsureStarted();
        // The unit may have died while the delayed call was waiting, so this is asked again here.
        if (IsDead)
            return;
        if (BeginCombat(EnemySide))
            ChangeState(E_AIFSMState.Chasing, null);
        else
            LogUtil.Log($"找不到任意敌人 停止攻击:{setUpPos}  isPvp:{isPVP}   unitType:{unitType}");
    }

    public override void ChangeState(E_AIFSMState state, object? stateParams)
    {
        // Comes before StopNav, so asking again for the current state does not break off a walk.
        // It compares the state asked for, before Attacking can turn into Meditate below.
        if (AIFSMMgr.CurFSMState == state)
            return;
        StopNav();
        // With no monsters left the unit is free to attack again. This has to precede the next
        // check, which then lets Attacking through; the state asked for is not changed here.
        if (!isPVP && TranscriptMgr.Instance.monsterCount < 1)
            (fsmState, IsCanAttack, CoolingAttackSpeed) = (E_AIFSMState.Meditate, true, 0);
        if (state == E_AIFSMState.Attacking && !IsCanAttack)
            state = E_AIFSMState.Meditate;
        // Read before the change, or it would hold the new state instead of the one being left.
        preFsmState = AIFSMMgr.CurFSMState;
        AIFSMMgr.ChangeState(state, stateParams);
    }

    /// <summary>Whoever has no record needs no rest.</summary>
    public override void UpdateAttackSpeed()
    {
        // The base method runs in either case; for a unit without a record only CoolingAttackSpeed
        // is put back to what it was.
        float rest = CoolingAttackSpeed;
        base.UpdateAttackSpeed();
        if (!TryGetPlayerData(uuid, out _))
            CoolingAttackSpeed = rest;
    }

    public override void OnMoveTargetEnd(E_AIFSMState state)
    {
        if (!QVCombatMgr.IsNull)
            QVCombatMgr.Instance.EndMoveingPlayerCombatUnit();
    }

    /// <summary>The record of somebody on its own side.</summary>
    public bool TryGetPlayerData(string uuid, [NotNullWhen(true)] out PlayerData? record) =>
        unitType == E_UnitType.Player ? TryGetDisciple(uuid, out record) : TryGetRobot(uuid, out record);

    /// <summary>In a fight between schools, the record of somebody on the other side.</summary>
    public bool TryGetEnemyPlayerData(string uuid, [NotNullWhen(true)] out PlayerData? record) =>
        unitType == E_UnitType.Player ? TryGetRobot(uuid, out record) : TryGetDisciple(uuid, out record);

    protected override void AddListener()
    {
        // QVRobotAIController does not override this method, so robots answer these events as
        // well.
        base.AddListener();
        listeners.On<int, int>(Event_Name.OnEnterCombatTrigger, OnEnterCombatTrigger);
        listeners.On(Event_Name.OnStartEnterCombat, OnStartEnterCombat);
        listeners.On(Event_Name.OnTranscriptMonsterAllDead, OnMonsterAllDead);
    }

    /// <summary>
    /// PlayerDataMgr is asked first, so its record wins if both stores know the uuid.
    /// </summary>
    static bool TryGetDisciple(string uuid, [NotNullWhen(true)] out PlayerData? record) =>
        PlayerDataMgr.Instance.TryGetData(uuid, out record) || RobotDataMgr.Instance.TryGetRootPlayerData(uuid, out record);

    static bool TryGetRobot(string uuid, [NotNullWhen(true)] out PlayerData? record)
    {
        bool isKnown = RobotDataMgr.Instance.TryGetData(uuid, out var robot);
        record = robot;
        return isKnown;
    }

    /// <summary>
    /// All units get the same trigger cell, and setUpPos spreads them out. If rowSetpNum is above
    /// 2, places 1 and 2 both land at row + 3, the first in the trigger's column and the second
    /// three columns further.
    /// </summary>
    void OnEnterCombatTrigger(int row, int column) => ChangeMoveToTargetState(QVCombatGridMgr.Instance.GetCombatSetUpCenterPosByIndex(
        setUpPos, QVCombatGridMgr.Instance.GetGridIndex(row, column), 1, 1, true, true));

    void OnStartEnterCombat()
    {
        if (AIFSMMgr.CurFSMState == E_AIFSMState.Dead)
            return;
        // Only a SchoolQieCuo scene starts at once; elsewhere the start waits for BeginsAfter.
        if (TranscriptMgr.Instance.sceneType == E_SceneType.SchoolQieCuo)
            DelayBrcaostStartCombat();
        else
            CallLater(nameof(DelayBrcaostStartCombat), BeginsAfter);
    }

    void OnMonsterAllDead() => StopAttackAction();
}

/// <summary>Leads a disciple of another school.</summary>
[InContent, LuaBound]
public sealed class QVRobotAIController : QVPlayerAIController
{
    /// <summary>
    /// Differs from the base class in what None becomes. As Robot, the unit has the Robot line-up
    /// for its own side, and TryGetPlayerData looks among the robots.
    /// </summary>
    public override void OnStart() =>
        TakeSide("Robot", GameConst.RobotTag, unitType == E_UnitType.None ? E_UnitType.Robot : unitType, E_ObjectType.Robot);
}
