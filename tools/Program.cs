namespace Tools;

/// <summary>The project's own tools. The first word names one, the rest is for it.</summary>
static class Program
{
    static readonly SortedDictionary<string, (string Help, Func<string[], int> Run)> Commands = new()
    {
        ["panel"] = ("PACKAGE[/COMPONENT] FILE.png [WxH]: saves a picture of a component of the interface", PanelPicture.Run),
        ["check"] = ("[CONTENT [BUILD]]: packs what has changed, and tells every mistake in the content with file and line", PackCommand.Run),
        ["pack"] = ("the same", PackCommand.Run),
        ["show-models"] = ("FILE.png [WORD]: draws all packed models and clips, or those whose names contain the word", ShowModels.Run),
        ["show-scene"] = ("FILE.png SCENE [at=x,z] [zoom=25] [MODEL=x,z,turn …]: draws a packed scene with models in it", ShowScene.Run),
        ["script-api"] = ("lists the classes and members that scripts can use, and what they are for; with a word, only classes whose name contains it", ScriptApi.Run),
    };

    static int Main(string[] arguments)
    {
        if (arguments.Length > 0 && Commands.TryGetValue(arguments[0], out var command))
            return Run(command.Run, arguments[1..]);
        foreach (var (name, (help, _)) in Commands)
            Console.WriteLine($"{name,-14} {help}");
        return arguments is [] or ["--help"] ? 0 : 2;
    }

    /// <summary>Tells what this machine lacks, and of a folder that is missing, full or somebody else's.</summary>
    static int Run(Func<string[], int> command, string[] arguments)
    {
        try
        {
            return command(arguments);
        }
        catch (Exception error) when (CauseOf(error) is StartException or DllNotFoundException or IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine(CauseOf(error).Message);
            return 1;
        }
    }

    /// <summary>What is done side by side fails together.</summary>
    static Exception CauseOf(Exception error) => error is AggregateException { InnerExceptions: [var first, ..] } ? CauseOf(first) : error;
}
