namespace Client;

/// <summary>A disciple.</summary>
[LuaBound]
public partial class PlayerData : UnitData
{
    public sbyte boundaryLevel;

    /// <summary>Empty for those without one.</summary>
    public string secondName = "";

    public PlayerData() => unitType = E_UnitType.Player;
}
