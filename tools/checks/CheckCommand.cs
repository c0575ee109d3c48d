namespace Tools;

/// <summary>Packs the content, which tells of most mistakes, and then runs all checks over it.</summary>
static class CheckCommand
{
    public static int Run(string[] arguments)
    {
        App.Start(new EngineOptions { Form = RunForm.Headless });
        var mistakes = Find("content", "client", "build");
        mistakes.ForEach(mistake => Console.WriteLine(mistake));
        App.Stop();
        Console.WriteLine(mistakes.Count == 1 ? "1 mistake" : $"{mistakes.Count} mistakes");
        return mistakes.Count == 0 ? 0 : 1;
    }

    /// <param name="content">The folder of the content's sources.</param>
    /// <param name="client">The folder of the client's source code, which tells what it looks up by name.</param>
    public static List<SourceMistake> Find(string content, string client, string build)
    {
        var mistakes = new Packer(content, build).Run();
        var game = new GameContent(content, client, build);
        foreach (var check in Check.All)
            check.Run(game, mistakes);
        return mistakes;
    }
}
