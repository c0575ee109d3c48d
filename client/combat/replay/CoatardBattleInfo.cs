namespace Client;

/// <summary>How a unit came through one round, as the server has decided it.</summary>
/// <param name="endHp">At 0 and below it falls.</param>
public readonly record struct CoatardBattleInfo(E_UnitType unitType, uint tempId, long startHp, long endHp);
