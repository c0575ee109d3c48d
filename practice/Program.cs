using System.Diagnostics;
using System.Net.Sockets;
using System.Runtime.InteropServices;

namespace Practice;

/// <summary>Runs the practice server and the update server until they are interrupted, or until the game ends that they were started for.</summary>
static class Program
{
    const string GameOptionsFollow = "--game";

    static int Main(string[] arguments)
    {
        var options = new PracticeOptions { LoginPort = 17101, GatePort = 17102, CommonPort = 17103, Log = Console.Error.WriteLine, Warn = Console.Error.WriteLine };
        int updatePort = 17180;
        int? game = null;
        string updates = "build/update";
        var line = new CommandLine("The practice server: login, gate and common server on this machine, and updates of the content. Options; a port of 0 is any free one:");
        line.Add("--login", "PORT", "port of the login server, else 17101", text => Port(text, port => options.LoginPort = port));
        line.Add("--gate", "PORT", "port of the gate, else 17102", text => Port(text, port => options.GatePort = port));
        line.Add("--common", "PORT", "port of the common server, else 17103", text => Port(text, port => options.CommonPort = port));
        line.Add("--updates", "PORT", "port of the update server, else 17180", text => Port(text, port => updatePort = port));
        line.Add("--folder", "DIR", "what the update server serves, else build/update", text => IsFolder(updates = text));
        line.Add("--with", "PROCESS", "end when the process with this number does", text => CommandLine.Whole(text, 1, number => game = number));
        line.Add(GameOptionsFollow, "OPTIONS", "keep the schools where a game with these options saves its files; without it they begin anew", _ => true);
        int own = Array.IndexOf(arguments, GameOptionsFollow);
        if (line.Read(own < 0 ? arguments : arguments[..own]) is { } code)
            return code;
        if (own >= 0 && ReadGame(arguments[(own + 1)..], options) is { } gameCode)
            return gameCode;
        if (game != null)
            options.Log = _ => { }; // the player's console is not the place for it

        try
        {
            if (!Directory.Exists(updates))
                Console.Error.WriteLine($"There are no updates: the folder {Path.GetFullPath(updates)} is not there. ./run makes it, --folder names another one.");
            using var server = new PracticeServer(options);
            using var updateService = new UpdateService(updates, updatePort);
            Console.WriteLine($"--server 127.0.0.1:{server.PortOf(ServerRole.Login)} --updates {updateService.Address}");
            WaitForEnd(game);
            if (game != null)
                SpinWait.SpinUntil(() => !server.HasVisitors, TimeSpan.FromSeconds(1));
            return 0;
        }
        catch (SocketException error)
        {
            string why = error.SocketErrorCode == SocketError.AddressAlreadyInUse ? "is taken: does another practice server run already?" : $"cannot be opened: {error.Message}.";
            Console.Error.WriteLine($"One of the ports {why} --help tells how to choose others.");
        }
        catch (Exception error) when (error is SettingsException or InvalidDataException)
        {
            Console.Error.WriteLine(error.Message);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The schools cannot be kept in {options.Folder}: {error.Message.TrimEnd('.')}. Make it writable, or choose another folder with --home.");
        }
        return 1;
    }

    /// <summary>The game itself reads them in the same way.</summary>
    static int? ReadGame(string[] arguments, PracticeOptions options)
    {
        var game = new GameOptions();
        var line = new CommandLine("");
        game.AddTo(line);
        int? code = line.Read(arguments);
        options.Folder = Folders.HomeOf(game.Engine) is { } home ? Path.Combine(home, "practice") : null;
        (options.BeginsAnew, options.Patience) = (game.BeginsAnew, TimeSpan.FromSeconds(5));
        return code;
    }

    /// <summary>Whoever ends the server by hand or by a signal loses nothing either.</summary>
    static void WaitForEnd(int? game)
    {
        using var end = new ManualResetEventSlim();
        void End(PosixSignalContext signal)
        {
            signal.Cancel = true;
            end.Set();
        }
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
        if (game != null)
            _ = Task.Run(() => WaitForGame(game.Value, end));
        end.Wait();
    }

    static void WaitForGame(int game, ManualResetEventSlim end)
    {
        try
        {
            Process.GetProcessById(game).WaitForExit();
        }
        catch (ArgumentException)
        {
            // It has ended already.
        }
        end.Set();
    }

    static bool IsFolder(string path) => Directory.Exists(path) ? true : throw new DirectoryNotFoundException("there is no such folder");

    static bool Port(string text, Action<int> take) => ushort.TryParse(text, out _) && CommandLine.Whole(text, 0, take);
}
