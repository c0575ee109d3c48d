namespace Client;

/// <summary>Whom a skill hits.</summary>
public enum E_SkillTargetType : sbyte
{
    None = 0, Self = 1,
    FriendlyLowHP = 2, FriendlySameRowBack = 3, FriendlySameRowBackColumnAll = 4, FriendlySameRowAll = 5, FriendlySameColumnAll = 6,
    AllFriendly = 7, Enemy = 8,
    EnemyLowHP = 9, EnemySameRowBack = 10, EnemySameRowBackColumnAll = 11, EnemySameRowAll = 12, EnemySameColumnAll = 13,
    AllEnemy = 14,
}
