using Tests.Spawning;

namespace Bench;

/// <summary>
/// Adventures in both dungeons, each from its own seed, with teams of all sizes. Every fourth player leaves in the middle. All must
/// end, with nobody standing about and nothing left behind.
/// </summary>
static class RunBench
{
    public static int Run(string[] arguments)
    {
        int first = arguments.Length > 0 ? int.Parse(arguments[0]) : 1, last = arguments.Length > 1 ? int.Parse(arguments[1]) : 200;
        int faults = 0, won = 0;
        using var game = new PlayedRun();
        for (int seed = first; seed <= last; seed++)
        {
            Chance.Seed(seed);
            bool isHopeless = Chance.Range(0, 4) == 0, leaves = Chance.Range(0, 4) == 0;
            int count = Chance.Range(1, 6), seconds = leaves ? Chance.Range(1, 40) : 600;
            PlayedRun.Run($"life = {(isHopeless ? 100000 : 300)}");
            game.Enter(isHopeless ? PlayedRun.HopelessDungeon : PlayedRun.Dungeon, count);
            string told = game.Fight(seconds);
            bool hasEnded = told.EndsWith("won ", StringComparison.Ordinal) || told.EndsWith(PlayedRun.Lost, StringComparison.Ordinal);
            won += told == PlayedRun.Won ? 1 : 0;
            game.GoHome();
            string left = PlayedRun.LeftOver();
            if ((hasEnded || leaves && !told.Contains("stands about")) && left == "" && game.Errors.Count == 0)
                continue;
            faults++;
            Console.WriteLine($"seed {seed}, {count} disciples: \"{told}\"; left over: {left}; {string.Join(" | ", game.Errors.Take(3))}");
            game.Errors.Clear();
        }
        Console.WriteLine($"{last - first + 1} adventures, {won} won, {faults} with faults");
        return faults > 0 ? 1 : 0;
    }
}
