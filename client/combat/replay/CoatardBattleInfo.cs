namespace Client;

/// <summary>How a unit came through one round of a battle that the server has decided.</summary>
/// <param name="endHp">At 0 and below it falls.</param>
public readonly record struct CoatardBattleInfo(E_UnitType unitType, uint tempId, long startHp, long endHp);
