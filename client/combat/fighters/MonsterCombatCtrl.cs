namespace Client;

/// <summary>On a monster, and on a boss of a run.</summary>
[InContent, LuaBound]
public sealed class MonsterCombatCtrl : CombatUnitCtrl
{
    public override void OnAwake() => UnitType = E_UnitType.Monster;
}

/// <summary>On the boss that all schools fight together.</summary>
[InContent, LuaBound]
public sealed class WorldBossCombatCtrl : CombatUnitCtrl
{
    public override void OnAwake() => UnitType = E_UnitType.Monster;
}
