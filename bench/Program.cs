namespace Bench;

/// <summary>Benchmarks, run by hand. The first word names one, the rest is for it.</summary>
static class Program
{
    static readonly SortedDictionary<string, (string Help, Func<string[], int> Run)> Benches = new()
    {
        ["load"] = ("[window]: the time until a school of 300 buildings stands", LoadBench.Run),
        ["damage"] = ("[FILE...]: damages each file of the packed content in turn, and goes into the school", DamageBench.Run),
        ["battles"] = ("[N]: fights between schools, with all that can go wrong; nothing may be left behind", BattleBench.Run),
        ["draw"] = ("what a frame costs, drawn in memory", Draw.DrawBench.Run),
        ["fight"] = ("[drawn]: frames of a fight of 5 against 20, and of 50 against 50 without drawing", FightBench.Run),
        ["frames"] = ("messages cut from a connection into packets", FrameBench.Run),
        ["hours"] = ("[N [SEED]]: N hours of a player who does everything in any order, or 8; nothing may grow", Hours.HoursBench.Run),
        ["lua"] = ("calls between host and scripts, beside the bare C API", Lua.LuaBench.Run),
        ["outings"] = ("[FIRST [LAST]]: players from seeds 1 to 200 who begin one outing soon after another; all must end in a whole school", OutingsBench.Run),
        ["update-kill"] = ("[N]: kills the client N times in the middle of an update, and looks at the next start", UpdateKill.Run),
        ["pace"] = ("30 frames a second under uneven work", PaceBench.Run),
        ["runs"] = ("[FIRST LAST]: adventures from seeds 1 to 200; all must end, with nothing left behind", RunBench.Run),
        ["people"] = ("[drawn|hour [N]]: frames of a school full of disciples; or an hour of the life of N of them, and what goes wrong in it", PeopleBench.Run),
        ["school"] = ("a frame of the whole game with 300 buildings, without drawing", SchoolBench.Run),
        ["records"] = ("protocol records read and written", RecordBench.Run),
    };

    static int Main(string[] arguments)
    {
        if (arguments.Length > 0 && Benches.TryGetValue(arguments[0], out var bench))
            return bench.Run(arguments[1..]);
        foreach (var (name, (help, _)) in Benches)
            Console.WriteLine($"{name,-14} {help}");
        return arguments is [] or ["--help"] ? 0 : 2;
    }
}
