namespace Client;

/// <summary>A skill of the configuration. All units that have it share the record; each counts its own times.</summary>
public sealed class UnitSkillData
{
    public int skillId;
    /// <summary>Milliseconds before its first use.</summary>
    public float startTime;
    /// <summary>Milliseconds between two uses.</summary>
    public float cooldownTime;
    public float castTime;
    public E_SkillType skillType;
    /// <summary>Skills of one family share it.</summary>
    public int nodeId;
    public float cdTime, initStartTime;
    public SkillHurtData? hurtData;
    /// <summary>A hit may interrupt it.</summary>
    public bool isCanBreak;
    /// <summary>In cells.</summary>
    public int atkDistance;
    public string? animName;
}

public enum E_SkillType : sbyte { None = 0, Initiative = 1, Passive = 2 }

/// <summary>Whom a skill hits, and how hard.</summary>
public sealed class SkillHurtData
{
    public E_SkillTargetType targetType;
    public E_SkillHurtType hurtType;
    public float skillHurtCoe1, skillHurtCoe2;
    public string? skillEffectName;
}

public enum E_SkillHurtType : sbyte { None = 0, Physical = 1, Magic = 2, Auxiliary = 3 }

/// <summary>Whom a skill hits.</summary>
public enum E_SkillTargetType : sbyte
{
    None = 0, Self = 1,
    FriendlyLowHP = 2, FriendlySameRowBack = 3, FriendlySameRowBackColumnAll = 4, FriendlySameRowAll = 5, FriendlySameColumnAll = 6,
    AllFriendly = 7, Enemy = 8,
    EnemyLowHP = 9, EnemySameRowBack = 10, EnemySameRowBackColumnAll = 11, EnemySameRowAll = 12, EnemySameColumnAll = 13,
    AllEnemy = 14,
}
