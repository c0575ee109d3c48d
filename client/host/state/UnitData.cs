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
    /// <summary>What it is in a fight.</summary>
    public E_ObjectType objectType;
    /// <summary>Waits for its scene to be there.</summary>
    public bool isPreSpawnData;
    /// <summary>Whoever is not open yet stands in the scene without a name and cannot be talked to.</summary>
    public bool isOpen = true;
}

/// <summary>What a record is about.</summary>
[LuaBound]
public enum E_UnitType : sbyte
{
    None = -1, Building = 0, Player = 1, Monster = 2, Npc = 3, Robot = 4, OutPlayer = 5, Doorman = 6, Ghost = 7,
}

/// <summary>What somebody is in a scene: "iType" in the table of beings.</summary>
[LuaBound]
public enum E_ObjectType : sbyte
{
    None = 0, NormalMonster = 1, Boss = 2, Npc = 3, WorldBoss = 4, Player = 5, Robot = 6, Ghost = 7, RambleNPC = 10,
}

/// <summary>How a blow went, or a heal.</summary>
public enum E_DamageType : sbyte
{
    None = 0, Attack = 1,
    /// <summary>A hard hit.</summary>
    Knock = 2,
    Dodge = 3,
    /// <summary>The value is added.</summary>
    Auxiliary = 4,
}
