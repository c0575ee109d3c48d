using System.Diagnostics;

namespace Tests.Servers;

/// <summary>The server as a program of its own, beside a game.</summary>
public sealed class ProgramTests : IDisposable
{
    readonly Process game = Process.Start("sleep", "1000");
    readonly string updates = Directory.CreateTempSubdirectory("updates-").FullName;

    public void Dispose()
    {
        game.Kill();
        game.Dispose();
        Directory.Delete(updates, recursive: true);
    }

    [Fact]
    public void The_server_tells_its_ports_and_ends_with_a_game_that_is_killed()
    {
        using var server = Start("--login", "0");
        string line = server.StandardOutput.ReadLine()!;
        Assert.Matches("^--server 127.0.0.1:[0-9]+ --updates http://127.0.0.1:[0-9]+/$", line);
        string port = line.Split(' ')[1].Split(':')[1];
        using (var client = new RawClient(int.Parse(port)))
        {
            client.Send(31, "01 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00");
            Assert.Equal(31, client.Receive().Id);
        }

        using var second = Start("--login", port);
        Assert.Contains("One of the ports is taken", second.StandardError.ReadToEnd());
        Assert.True(second.WaitForExit(10_000));
        Assert.Equal(1, second.ExitCode);

        game.Kill();
        Assert.True(server.WaitForExit(10_000));
    }

    [Fact]
    public void What_was_done_survives_a_server_that_is_killed()
    {
        string home = $"{updates}/home", kept = $"{home}/practice/schools.settings";
        string Play(string done)
        {
            using var server = Start("--login", "0", "--game", "--size", "800x600", "--home", home);
            int port = int.Parse(server.StandardOutput.ReadLine()!.Split(' ')[1].Split(':')[1]);
            using (var gate = RawClient.EnterGate(port))
            {
                gate.Send(982, done); // clears wasteland
                SpinWait.SpinUntil(() => File.ReadAllText(kept).Contains(done[..2] == "01" ? "open-areas=1 " : "open-areas=1,2 "), 10_000);
            }
            server.Kill();
            server.WaitForExit();
            return File.ReadAllText(kept);
        }
        Assert.Contains("open-areas=1 ", Play("01 00 00 00"));
        Assert.Contains("open-areas=1,2 ", Play("02 00 00 00"));
    }

    Process Start(params string[] words)
    {
        string[] common = ["--gate", "0", "--common", "0", "--updates", "0", "--folder", updates + "/", "--with", game.Id.ToString()];
        return Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Practice.dll"), .. common, .. words])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
    }
}
