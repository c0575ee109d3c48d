namespace Client;

static class Program
{
    static int Main(string[] arguments)
    {
        var options = new GameOptions();
        var line = new CommandLine("The client of the school game. Options:");
        options.AddTo(line);
        if (line.Read(arguments) is { } exitCode)
            return exitCode;
        try
        {
            Game.Start(options);
        }
        catch (StartException error)
        {
            error.Tell(options.Engine);
            return 1;
        }
        App.Run();
        App.Stop();
        return 0;
    }
}
