using System.Diagnostics;
using System.Net.Sockets;

namespace Practice;

/// <summary>Runs the practice server and the update server until they are interrupted, or until the game ends that they were started for.</summary>
static class Program
{
    static int Main(string[] arguments)
    {
        var options = new PracticeOptions { LoginPort = 17101, GatePort = 17102, CommonPort = 17103, Log = Console.Error.WriteLine };
        int updatePort = 17180;
        int? game = null;
        string updates = "build/update";
        var line = new CommandLine("The practice server: login, gate and common server on this machine, and updates of the content. Options; a port of 0 is any free one:");
        line.Add("--login", "PORT", "port of the login server, else 17101", text => Port(text, port => options.LoginPort = port));
        line.Add("--gate", "PORT", "port of the gate, else 17102", text => Port(text, port => options.GatePort = port));
        line.Add("--common", "PORT", "port of the common server, else 17103", text => Port(text, port => options.CommonPort = port));
        line.Add("--updates", "PORT", "port of the update server, else 17180", text => Port(text, port => updatePort = port));
        line.Add("--folder", "DIR", "what the update server serves, else build/update", text => Directory.Exists(updates = text));
        line.Add("--with", "PROCESS", "end when the process with this number does", text => CommandLine.Whole(text, 1, number => game = number));
        if (line.Read(arguments) is { } code)
            return code;

        try
        {
            using var server = new PracticeServer(options);
            using var updateService = new UpdateService(updates, updatePort);
            Console.WriteLine($"--server 127.0.0.1:{server.PortOf(ServerRole.Login)} --updates {updateService.Address}");
            WaitForEnd(game);
            return 0;
        }
        catch (SocketException error) when (error.SocketErrorCode == SocketError.AddressAlreadyInUse)
        {
            Console.Error.WriteLine("One of the ports is taken: does another practice server run already? --help tells how to choose others.");
            return 1;
        }
    }

    static void WaitForEnd(int? game)
    {
        if (game == null)
        {
            Thread.Sleep(Timeout.Infinite);
            return;
        }
        try
        {
            Process.GetProcessById(game.Value).WaitForExit();
        }
        catch (ArgumentException)
        {
            // It has ended already.
        }
    }

    static bool Port(string text, Action<int> take) => ushort.TryParse(text, out _) && CommandLine.Whole(text, 0, take);
}
