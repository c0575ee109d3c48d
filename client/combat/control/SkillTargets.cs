namespace Client;

/// <summary>From the kind of target that a skill names to the units of a line-up, seen from the attacker's own place.</summary>
static class SkillTargets
{
    /// <summary>Adds to the list, or puts another in its place.</summary>
    /// <returns>Whether they are enemies.</returns>
    public static bool Find(E_SkillTargetType targetType, TeamSetUpData friends, TeamSetUpData enemies, int setUpPos, ref List<UnitSetUpData> targets)
    {
        bool areEnemies = targetType is E_SkillTargetType.Enemy or > E_SkillTargetType.EnemyLowHP;
        var side = areEnemies ? enemies : friends;
        switch (targetType)
        {
            case E_SkillTargetType.Enemy:
                Add(side.GetSequenceData(setUpPos), targets);
                break;
            case E_SkillTargetType.FriendlySameRowBack or E_SkillTargetType.EnemySameRowBack:
                Add(side.GetSameRowBack(setUpPos), targets);
                break;
            case E_SkillTargetType.FriendlySameRowBackColumnAll or E_SkillTargetType.EnemySameRowBackColumnAll:
                targets = side.GetSameRowBackColumnAll(setUpPos);
                break;
            case E_SkillTargetType.FriendlySameRowAll or E_SkillTargetType.EnemySameRowAll:
                targets = side.GetRowDataByPos(setUpPos);
                break;
            case E_SkillTargetType.FriendlySameColumnAll or E_SkillTargetType.EnemySameColumnAll:
                targets = side.GetColumnDataByPos(setUpPos);
                break;
            case E_SkillTargetType.AllFriendly or E_SkillTargetType.AllEnemy:
                targets = side.GetAllData();
                break;
        }
        return areEnemies;
    }

    static void Add(UnitSetUpData? target, List<UnitSetUpData> targets)
    {
        if (target != null)
            targets.Add(target);
    }
}
