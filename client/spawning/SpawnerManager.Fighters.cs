namespace Client;

// Those who fight.
sealed partial class SpawnerManager
{
    const int SkillsDrawn = 2;

    /// <summary>Another number after each run. What was begun in an earlier one is of no use any more.</summary>
    internal int Run { get; private set; }

    public void LoadPlayer(PlayerData playerData)
    {
        if (players.IsFree)
            new DiscipleLoad(this, players, playerData).Start();
    }

    public void LoadRobot(RobotData robotData)
    {
        if (robots.IsFree)
            new RobotLoad(this, robots, robotData).Start();
    }

    public void LoadMonster(MonsterData monsterData)
    {
        if (monsters.IsFree)
            new MonsterLoad(this, monsters, monsterData).Start();
    }

    public static void ResetPlayerSkillInfo(PlayerData? playerData)
    {
        if (playerData != null)
            playerData.skillIds = DrawSkills(playerData.objectType) ?? playerData.skillIds;
    }

    public static void ResetMonsterSkillInfo(MonsterData monsterData, E_ObjectType kind) =>
        monsterData.skillIds = DrawSkills(kind) ?? monsterData.skillIds;

    /// <summary>It outlives the scene that stands there while the next one loads.</summary>
    internal static Pool MakePool(string name)
    {
        var pool = Pools.Create(name);
        pool.Object.KeepAcrossScenes();
        return pool;
    }

    static int[]? DrawSkills(E_ObjectType kind)
    {
        if (Util.CallMethod("SkillManager.GetRandomSkillIds", kind, SkillsDrawn) is not [LuaTable skills, ..])
            return null;
        using (skills)
            return [.. (skills.ToArray() ?? []).Select(Convert.ToInt32)];
    }
}
