using Tests.School;

namespace Tests.Spawning;

/// <summary>The game with disciples who go into dungeons, and scripts that lead them from wave to wave.</summary>
public sealed class PlayedRun : IDisposable
{
    public const int Dungeon = 401, HopelessDungeon = 402;
    public const string Won = "next next won ", Lost = "lost ";

    readonly PlayedSchool school = new();

    public PlayedRun() => LogIn();

    public static IEnumerable<CombatUnitCtrl> Fighters => World.All<CombatUnitCtrl>().Where(unit => unit.aiController != null);

    public List<string> Errors => school.Game.Errors;

    static string Told => (string)Run("return told")![0]!;

    static SceneManager Scenes => LuaHelper.GetSceneManager()!;

    public static object?[]? Run(string code) => LuaHelper.GetLuaManager()!.Lua!.Run(code);

    public void Dispose() => school.Dispose();

    /// <summary>For a moment: the game finds its way back.</summary>
    public void LoseConnection()
    {
        school.Server.Drop(Practice.ServerRole.Gate);
        school.Pass(5);
    }

    public void LogOut()
    {
        Run("School.Leave('')");
        school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        App.RunFrames(60);
    }

    public void LogIn()
    {
        school.Enter();
        LuaHelper.GetLuaManager()!.Lua!.Run(File.ReadAllText(Path.Combine(Repository.Root, "tests/spawning/run.lua")), "=run.lua");
    }

    public static List<PlayerData> AddDisciples(int count = 5)
    {
        var disciples = new List<PlayerData>();
        for (uint i = 1; i <= count; i++)
        {
            var disciple = new PlayerData { uid = "fighter" + i, tempId = 1000 + i, name = "Fighter " + i, level = 20, fightValue = 900 };
            disciple.attribute.coatardFinalLingguconsume = 60;
            PlayerDataMgr.Instance.AddData(disciple.uid, disciple);
            disciples.Add(disciple);
        }
        return disciples;
    }

    /// <param name="change">What is special about the disciples.</param>
    /// <param name="stands">Waits until the scene stands.</param>
    public void Enter(int scene = Dungeon, int count = 5, Action<PlayerData>? change = null, bool stands = true)
    {
        Run("told = ''");
        var team = PlayerDataMgr.Instance.CreateTeam(E_TeamBattleType.Inner, true);
        foreach (var disciple in AddDisciples(count))
        {
            change?.Invoke(disciple);
            team.AddTeamMember(disciple.uid, (E_RaceType)(disciple.tempId - 1000));
        }
        (team.isFirstTran, QVGlobalData.Instance.TrackTeamId) = (true, team.teamId);
        Go(scene);
        if (stands)
            WaitForScene();
    }

    /// <summary>Begins the fight and waits for its end.</summary>
    public string Fight(int mostSeconds = 300, float mostIdle = 10)
    {
        Run("Fight()");
        return WaitForEnd(mostSeconds, mostIdle);
    }

    /// <summary>Nobody may stand about for so long while he has an enemy.</summary>
    /// <returns>What the scripts have heard when it ended.</returns>
    public string WaitForEnd(int mostSeconds = 300, float mostIdle = 10)
    {
        var busy = new Dictionary<CombatUnitCtrl, (float At, Vector3 Place)>();
        for (int second = 0; second < mostSeconds && !Told.Contains("won") && !Told.Contains("lost"); second++)
        {
            App.RunFrames(30);
            foreach (var unit in Fighters)
            {
                var place = unit.Transform.Position;
                if (!TranscriptMgr.Instance.IsFighting || unit.hp <= 0 || !unit.aiController!.IsCanAttack || !busy.TryGetValue(unit, out var last)
                    || Vector3.Distance(place, last.Place) > 0.1f || unit.Transform.Find("Model")?.LocalPosition == GameConst.preSpawnPos)
                    busy[unit] = (Clock.Now, place);
                else if (Clock.Now - last.At > mostIdle)
                    return $"{unit.uuid} stands about, {unit.aiController.fsmState}, after {second} s";
            }
        }
        return Told;
    }

    public void GoHome()
    {
        Go(GameConst.MainSceneID);
        WaitForScene();
    }

    /// <summary>What a fight has left behind that is over; empty when all is well.</summary>
    public static string LeftOver()
    {
        var run = TranscriptMgr.Instance;
        var spawner = LuaHelper.GetSpawnerManager()!;
        var counts = new (string Name, int Count)[]
        {
            ("fighters", Fighters.Count()), ("monsters", run.monsterCount), ("disciples", run.GetPlayerLiveCount()), ("robots", run.GetRobotLiveCount()),
            ("waiting disciples", run.GetPlayerDataCount()), ("places", PreSpawnData.spawnDataList.Count),
            ("waiting monsters", MonsterDataMgr.Instance.QueDataCount), ("monster records", MonsterDataMgr.Instance.GetMonsterDataList().Count),
            ("fights", QVCombatMgr.IsNull ? 0 : 1), ("views", HeadUnitInfoMgr.Instance.ContainsKey("fighter1") ? 1 : 0),
            ("objects", new[] { spawner.spawnGroup, spawner.monsterGroup, spawner.playersGroup, spawner.robotsGroup }.Sum(group => group?.Transform.ChildCount ?? 0)),
        };
        return string.Join(", ", counts.Where(left => left.Count != 0).Select(left => $"{left.Count} {left.Name}"));
    }

    public void WaitForScene() => school.Game.RunUntil(() => !Scenes.isCutScene, 900);

    static void Go(int scene)
    {
        Scenes.LoadScene(scene);
        App.RunFrames(1);
    }
}
