using System.Diagnostics;

namespace Tools;

/// <summary>Packs "content/" into "build/".</summary>
static class PackCommand
{
    /// <summary>The first ones tell enough: the others often follow from them.</summary>
    const int MostShown = 40;

    public static int Run(string[] arguments)
    {
        var clock = Stopwatch.StartNew();
        var packer = new Packer(arguments.ElementAtOrDefault(0) ?? "content", arguments.ElementAtOrDefault(1) ?? "build");
        var mistakes = packer.Run();
        foreach (var mistake in mistakes.Take(MostShown))
            Console.Error.WriteLine(mistake);
        if (packer.Changes > 0 || mistakes.Count > 0)
            Console.WriteLine($"{packer.Changes} files changed in {clock.Elapsed.TotalSeconds:F1} s, {mistakes.Count} mistakes");
        return mistakes.Count == 0 ? 0 : 1;
    }
}
