namespace Client;

/// <summary>A disciple.</summary>
[LuaBound]
public partial class PlayerData : UnitData
{
    public sbyte boundaryLevel;

    public PlayerData() => unitType = E_UnitType.Player;
}
