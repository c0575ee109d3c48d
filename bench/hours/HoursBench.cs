using System.Diagnostics;
using System.Globalization;
using Engine.UI;
using Tests;
using Tests.School;

namespace Bench.Hours;

/// <summary>Hours of somebody who does everything that the game offers, in any order. What grows, or is logged, shows each hour.</summary>
static class HoursBench
{
    const int FirstMinutes = 300, Hour = 3600, Patience = 400;

    /// <summary>Lines without their numbers, and how often each came.</summary>
    static readonly Dictionary<string, int> Log = [];

    static long logged;
    static int faults;

    public static int Run(string[] arguments)
    {
        int hours = arguments.Length > 0 ? int.Parse(arguments[0], CultureInfo.InvariantCulture) : 8;
        int seed = arguments.Length > 1 ? int.Parse(arguments[1], CultureInfo.InvariantCulture) : 1;
        using var school = new PlayedSchool(more: 12);
        var player = new BusyPlayer(school, seed);
        EngineLog.Received += entry => Hear(entry, player);
        Remains? before = null;
        var watch = Stopwatch.StartNew();
        for (int hour = 0; hour <= hours && Play(player, hour == 0 ? FirstMinutes : Hour); hour++)
        {
            before = Tell(school, hour, before);
            Console.WriteLine($"      {logged / 1000} KB in the log, {Log.Values.Sum()} lines, {faults} faults; {watch.Elapsed:hh\\:mm\\:ss} of real time");
        }
        Console.WriteLine(string.Join(", ", player.Hands.Done.OrderByDescending(pair => pair.Value).Select(pair => $"{pair.Value} {pair.Key}")));
        Console.WriteLine($"never seen: {string.Join(", ", Unseen(player))}");
        foreach (var (line, times) in Log.OrderByDescending(line => line.Value).Take(12))
            Console.WriteLine($"{times,6} times in the log: {line}");
        return faults > 0 ? 1 : 0;
    }

    /// <summary>Components of the interface that he has never come to.</summary>
    static IEnumerable<string> Unseen(BusyPlayer player)
    {
        string folder = Path.Combine(Repository.Content, "interface");
        return Directory.EnumerateFiles(folder, "*.ui", SearchOption.AllDirectories)
            .Select(file => Path.ChangeExtension(Path.GetRelativePath(folder, file), null)).Except(player.Seen).Order();
    }

    /// <summary>False when the game has ended, which nobody has asked it to.</summary>
    static bool Play(BusyPlayer player, int seconds)
    {
        player.StuckFor = 0;
        while (seconds > 0 && player.StuckFor < Patience && !App.IsQuitting)
            seconds -= player.Act();
        if (seconds > 0)
        {
            faults++;
            string what = App.IsQuitting ? "ended" : "stuck";
            Console.WriteLine($"  {what} after {string.Join(", ", player.Hands.Last)}; the screen says:\n{PlayedGame.TextOf(Stage.Current.Root)}");
        }
        return !App.IsQuitting;
    }

    static void Hear(LogEntry entry, BusyPlayer player)
    {
        string line = string.Concat(entry.Text.Where(letter => !char.IsDigit(letter)));
        Log[line] = Log.GetValueOrDefault(line) + 1;
        logged += entry.Text.Length + entry.StackTrace.Length;
        if (entry.Kind is not (LogKind.Error or LogKind.Exception))
            return;
        faults++;
        if (Log[line] == 1)
            Console.WriteLine($"  after {string.Join(", ", player.Hands.Last)}:\n  {entry.Text}\n{entry.StackTrace}");
    }

    /// <summary>What is left at the login, where nothing of the school should be.</summary>
    static Remains Tell(PlayedSchool school, int hour, Remains? before)
    {
        LuaHelper.GetLuaManager()!.Lua!.Run("School.Leave('')");
        school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        school.Pass(10);
        var remains = Remains.Take();
        object? scripts = LuaHelper.GetLuaManager()!.Lua!.Run("return collectgarbage('count')")?[0];
        using var process = Process.GetCurrentProcess();
        Console.WriteLine($"{hour,3} h: {remains.Bytes / 1e6:0.0} MB in {remains.Count} objects, {scripts:0} KB in scripts, "
            + $"{process.PrivateMemorySize64 / 1e6:0} MB in all, {process.Threads.Count} threads");
        foreach (string more in before == null ? [] : remains.Since(before, 20, 200).Values.Take(12))
            Console.WriteLine($"      {more}");
        return remains;
    }
}
