namespace Client;

/// <summary>What every unit shown in a scene has, whatever it is.</summary>
[LuaBound]
public class UnitData
{
    /// <summary>Unique among all units.</summary>
    public string? uid;
    /// <summary>Its row in the configuration table of its kind.</summary>
    public uint tempId;
    public int level;
    public string? name;
    public E_UnitType unitType;
    public E_ObjectType objectType;
    /// <summary>The record was queued while its scene loads.</summary>
    public bool isPreSpawnData;
    public bool isOpen = true;
}
