namespace Client;

/// <summary>Somebody who is no disciple and no enemy.</summary>
[LuaBound]
public class NpcData : UnitData
{
    /// <summary>A cell of the map, or the number of the place at a building.</summary>
    public int gridIndex;

    /// <summary>Below the parent, as are scale and rotation.</summary>
    public Vector3 position;

    public Vector3 scale = Vector3.One;
    public Vector3 rotation;

    /// <summary>Without one, the group of all such people.</summary>
    public Transform? parent;

    public NpcData() => (unitType, objectType) = (E_UnitType.Npc, E_ObjectType.Npc);

    public override string ToString() => "NPC ID:" + tempId + "   名称：" + name + " 当前等级：" + level;
}
