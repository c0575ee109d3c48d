using System.Globalization;
using Tests.School;
using Tests.Spawning;

namespace Bench;

/// <summary>
/// Fights between schools that the server has decided, each from its own seed: of any length, with riders, models that cannot be had,
/// players who skip the rest or leave. The own school must stand whole after each, and memory stay level.
/// </summary>
static class BattleBench
{
    public static int Run(string[] arguments)
    {
        int battles = arguments.Length > 0 ? int.Parse(arguments[0], CultureInfo.InvariantCulture) : 100, faults = 0, ended = 0;
        using var school = new PlayedSchool();
        school.Enter();
        var scripts = LuaHelper.GetLuaManager()!.Lua!;
        scripts.Run(File.ReadAllText(Path.Combine(Repository.Root, "tests/combat/battle.lua")));
        PlayedRun.AddDisciples();
        App.RunFrames(300);
        var before = Standing();
        long memory = 0;
        for (int seed = 1; seed <= battles; seed++)
        {
            Chance.Seed(seed);
            int robots = Chance.Range(1, 6), rounds = Chance.Range(1, 5), end = Chance.Range(0, 4);
            bool isWon = Chance.Range(0, 2) == 0, lacksModel = Chance.Range(0, 4) == 0;
            var models = (LuaTable)scripts.Run("return require 'Tables.ClientModelTemplate'[2001]")![0]!;
            object? model = models["szModelName"];
            if (lacksModel)
                models["szModelName"] = "missing";
            scripts.Run($"told = '' SchoolBattle({(isWon ? "true" : "false")}, {Sides(5, rounds, isWon)}, {Sides(robots, rounds, !isWon)})");
            foreach (var robot in RobotDataMgr.Instance.GetAllOtherSchoolDatas.Values.SelectMany(other => other.robotDatas ?? []))
                (robot!.isRideCombat, robot.mountModelId) = (Chance.Range(0, 2) == 0, 5001);
            // to the end, skipped after a while, or left
            // the scripts act on the first that they hear
            string Outcome() => ((string)scripts.Run("return told")![0]!).Split(' ').FirstOrDefault(word => word is "won" or "lost") ?? "";
            bool HasEnded() => Outcome() != "";
            bool isEnded = App.RunUntil(HasEnded, end switch { 0 => Chance.Range(1, 600), 1 => Chance.Range(200, 600), _ => 30 * 120 });
            if (end == 1 && !isEnded)
            {
                scripts.Run("Util.ForceEndSchoolBattleRound()");
                isEnded = App.RunUntil(HasEnded, 120);
            }
            ended += isEnded ? 1 : 0;
            bool isRight = isEnded ? Outcome() == (isWon ? "won" : "lost") : end == 0;
            models["szModelName"] = model;
            scripts.Run("Util.BackMainScene(101)");
            App.RunFrames(300);
            string left = PlayedRun.LeftOver();
            if (isRight && left == "" && Standing() == before && school.Game.Errors.Count == 0)
            {
                memory = seed == 10 ? GC.GetTotalMemory(true) : memory;
                continue;
            }
            faults++;
            Console.WriteLine($"seed {seed}, {robots} robots, {rounds} rounds, end {end}{(lacksModel ? ", a model is missing" : "")}: told \"{Outcome()}\"; left over: {left}; "
                + $"{Standing()} stand of {before}; {string.Join(" | ", school.Game.Errors.Take(3))}");
            school.Game.Errors.Clear();
        }
        Console.WriteLine($"{battles} battles, {ended} of them seen to their end, {faults} with faults; {(GC.GetTotalMemory(true) - memory) / 1e6:0.0} MB more than after the tenth");
        return faults > 0 ? 1 : 0;
    }

    static (int Buildings, int People) Standing() =>
        (PlayedSchool.Objects.GetBuildingGoDict().Count, PlayedSchool.Objects.GetPlayerGos().Values.Count(person => person.IsAlive()));

    /// <summary>The hit points of a side after each round. The loser's are all gone in the end.</summary>
    static string Sides(int count, int rounds, bool wins)
    {
        int[] left = [.. Enumerable.Repeat(900, count)];
        var text = new List<string>();
        for (int round = 1; round <= rounds; round++)
        {
            for (int i = 0; i < count; i++)
                left[i] = wins ? Math.Max(left[i] - Chance.Range(0, 200), 1) : round == rounds ? 0 : Math.Max(left[i] - Chance.Range(0, 500), 0);
            text.Add($"{{{string.Join(',', left)}}}");
        }
        return $"{{{string.Join(',', text)}}}";
    }
}
