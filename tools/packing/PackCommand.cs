using System.Diagnostics;

namespace Tools;

/// <summary>Packs "content/" into "build/" and looks for mistakes in it. Runs in the project's folder, where the client's source is.</summary>
static class PackCommand
{
    /// <summary>Ends with this when all could be packed, but something in it will not work.</summary>
    const int Doubtful = 2;

    public static int Run(string[] arguments)
    {
        var clock = Stopwatch.StartNew();
        var packer = new Packer(arguments.ElementAtOrDefault(0) ?? "content", arguments.ElementAtOrDefault(1) ?? "build");
        App.Start(new EngineOptions { Form = RunForm.Headless });
        var mistakes = packer.Run();
        bool isWhole = mistakes.Count == 0;
        Check.RunAll(packer, "client", mistakes);
        App.Stop();
        mistakes.ForEach(Console.WriteLine);
        Console.WriteLine($"{packer.Changes} files changed in {clock.Elapsed.TotalSeconds:F1} s, {mistakes.Count} mistake{(mistakes.Count == 1 ? "" : "s")}");
        return mistakes.Count == 0 ? 0 : isWhole ? Doubtful : 1;
    }
}
