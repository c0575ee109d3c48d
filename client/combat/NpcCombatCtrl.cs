namespace Client;

/// <summary>On somebody who can be talked to.</summary>
[InContent, LuaBound]
public partial class NpcCombatCtrl : Component
{
    public string uuid = "";
    public NpcData unitData = new();

    public E_UnitType UnitType { get; set; } = E_UnitType.Npc;
}
