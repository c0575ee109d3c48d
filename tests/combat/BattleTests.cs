using Tests.School;

namespace Tests.Combat;

/// <summary>Fights between schools that the server has decided, shown before the gate of the player's own school.</summary>
public sealed class BattleTests : IDisposable
{
    const string LastRounds = "{300, 0}, {300, 0}";

    readonly PlayedSchool school = new();
    readonly int buildings, people;

    public BattleTests()
    {
        school.Enter();
        Run(File.ReadAllText(Path.Combine(Repository.Root, "tests/combat/battle.lua")));
        foreach (uint id in (uint[])[1001, 1002])
        {
            if (!PlayerDataMgr.Instance.TryGetDataByTempId(id, out _))
                PlayerDataMgr.Instance.AddData("fighter" + id, new PlayerData { uid = "fighter" + id, tempId = id, name = "fighter", fightValue = 900 });
        }
        App.RunFrames(300);
        (buildings, people) = (Buildings, People);
    }

    static int Buildings => PlayedSchool.Objects.GetBuildingGoDict().Count;

    static int People => PlayedSchool.Objects.GetPlayerGos().Values.Count(person => person.IsAlive());

    static string Told => (string)Run("return told")![0]!;

    static CombatUnitCtrl[] Fighters(E_UnitType side) =>
        [.. World.All<CombatUnitCtrl>().Where(unit => unit.UnitType == side && unit.aiController != null)];

    public void Dispose() => school.Dispose();

    [Fact]
    public void A_battle_is_fought_as_the_server_says()
    {
        Run($"SchoolBattle(true, {{ {{600, 500}}, {LastRounds} }}, {{ {{400, 900, 500}}, {{0, 0, 0}}, {{0, 0, 0}} }})");
        Assert.Equal(0, Buildings);
        school.Game.RunUntil(() => Told != "", 1800);
        Assert.Equal("云隐 5000 3000 ", Told);
        Assert.Equal((2, 3), (Fighters(E_UnitType.Player).Length, Fighters(E_UnitType.Robot).Length));
        Assert.Equal("1 77 云隐 5000 12 3 3000", Run("return table.concat(Util.GetSchoolQieCuoInfo():ToTable(), ' ')")![0]);
        school.Game.RunUntil(() => Told.EndsWith("won "), 1800);
        Assert.Equal([0, 300], Fighters(E_UnitType.Player).Select(disciple => disciple.hp).Order());
        GoHome();
    }

    [Fact]
    public void Riders_fight_on_their_mounts_and_whoever_has_none_gets_off()
    {
        foreach (var disciple in PlayerDataMgr.Instance.GetPlayerDataList())
            (disciple.isRideCombat, disciple.mountModelId) = (true, disciple.tempId == 1001 ? 5001 : 99);
        Run($"SchoolBattle(true, {{ {{600, 500}}, {LastRounds} }}, {{ {{400}}, {{0}}, {{0}} }})");
        school.Game.RunUntil(() => Told.EndsWith("won "), 3600);
        var fighters = Fighters(E_UnitType.Player);
        var rider = fighters.Single(disciple => disciple.unitData.tempId == 1001);
        var walker = fighters.Single(disciple => disciple != rider);
        Assert.Equal("RidePoint", rider.Transform.Parent!.Name);
        Assert.Equal(0, rider.Transform.LocalEuler.Y, 0.1f);
        Assert.Equal(LuaHelper.GetSpawnerManager()!.playersGroup!.Transform, walker.Transform.Parent);
        Assert.Equal(2, walker.Transform.Parent!.ChildCount);
        GoHome();
    }

    [Fact]
    public void A_skipped_battle_ends_at_once()
    {
        Run($"SchoolBattle(false, {{ {{600, 500}}, {{0, 0}}, {{0, 0}} }}, {{ {{400, 900}}, {{1, 1}}, {{1, 1}} }})");
        school.Game.RunUntil(() => Told != "", 1800);
        App.RunFrames(30);
        Run("Util.ForceEndSchoolBattleRound()");
        Assert.EndsWith("lost ", Told);
        GoHome();
    }

    [Fact]
    public void Red_and_blue_come_from_elsewhere()
    {
        Run($"ColourBattle(true, {{ {{600, 500}}, {LastRounds} }}, {{ {{400}}, {{0}}, {{0}} }})");
        school.Game.RunUntil(() => Told != "", 1800);
        Assert.Equal(["7_1001_0", "7_1002_1"], Fighters(E_UnitType.Player).Select(red => red.uuid).Order());
        Assert.Equal(["8_1001_0"], Fighters(E_UnitType.Robot).Select(blue => blue.uuid));
        school.Game.RunUntil(() => Told.EndsWith("won "), 1800);
        GoHome();
    }

    void GoHome()
    {
        Run("Util.BackMainScene(101)");
        Assert.Equal((1, 101, E_SceneType.Main), (Clock.Scale, LuaHelper.GetSceneManager()!.sceneID, LuaHelper.GetSceneManager()!.sceneType));
        App.RunFrames(300);
        Assert.Equal((buildings, people), (Buildings, People));
        Assert.Empty(Fighters(E_UnitType.Robot));
        Assert.Empty(RobotDataMgr.Instance.GetAllOtherSchoolDatas);
        Assert.Empty(school.Game.Errors);
    }

    static object?[]? Run(string code) => LuaHelper.GetLuaManager()!.Lua!.Run(code);
}
