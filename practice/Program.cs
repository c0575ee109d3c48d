using System.Diagnostics;
using System.Globalization;

namespace Practice;

/// <summary>Runs the practice server until it is interrupted, or until the game ends that it was started for.</summary>
static class Program
{
    static int Main(string[] arguments)
    {
        var options = new PracticeOptions { LoginPort = 17101, GatePort = 17102, CommonPort = 17103, Log = Console.Error.WriteLine };
        int? game = null;
        var line = new CommandLine("The practice server: login, gate and common server on this machine. Options; a port of 0 is any free one:");
        line.Add("--login", "PORT", "port of the login server, else 17101", text => Port(text, port => options.LoginPort = port));
        line.Add("--gate", "PORT", "port of the gate, else 17102", text => Port(text, port => options.GatePort = port));
        line.Add("--common", "PORT", "port of the common server, else 17103", text => Port(text, port => options.CommonPort = port));
        line.Add("--with", "PROCESS", "end when the process with this number does", text => Whole(text, number => game = number));
        if (line.Read(arguments) is { } code)
            return code;

        using var server = new PracticeServer(options);
        Console.WriteLine($"login={server.PortOf(ServerRole.Login)} gate={server.PortOf(ServerRole.Gate)} common={server.PortOf(ServerRole.Common)}");
        WaitForEnd(game);
        return 0;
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

    static bool Port(string text, Action<int> take) => Whole(text, take) && int.Parse(text, CultureInfo.InvariantCulture) <= ushort.MaxValue;

    static bool Whole(string text, Action<int> take)
    {
        bool isNumber = int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int value);
        if (isNumber)
            take(value);
        return isNumber;
    }
}
