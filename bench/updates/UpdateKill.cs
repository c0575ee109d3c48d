using System.Diagnostics;
using Practice;

namespace Bench;

/// <summary>
/// Kills the client at random moments of an update. However often that happens, the next start must end with every file as
/// the server's list says.
/// </summary>
static class UpdateKill
{
    const int FileCount = 20, LargestFile = 400_000, LongestDelay = 12;

    static readonly string Program = typeof(Game).Assembly.Location;

    public static int Run(string[] arguments)
    {
        int rounds = arguments is [var count] ? int.Parse(count) : 50;
        string home = Directory.CreateTempSubdirectory("home-").FullName;
        string packaged = Path.GetFullPath("build/packaged");
        using var revision = new Revision(packaged);
        var chance = new Random(1);
        int bad = 0, midway = 0;
        for (int round = 1; round <= rounds; round++)
        {
            for (int i = 0; i < FileCount; i++)
                revision.Put($"data/part{i}.bin", new string((char)('a' + chance.Next(26)), chance.Next(1, LargestFile)));
            revision.Publish($"1.0.{round + 1}");
            KillMidway(revision, home, chance);
            int left = revision.FindFaults(home).Length;
            midway += left is > 0 and < FileCount ? 1 : 0;

            bool isUp = Finish(revision, home);
            string[] faults = [.. revision.FindFaults(home), .. Directory.GetFiles(Revision.CacheOf(home), "*.new", SearchOption.AllDirectories)];
            if (isUp && faults.Length == 0)
                continue;
            bad++;
            Console.WriteLine($"round {round}: {(isUp ? "" : "the game did not come up; ")}not as listed: {string.Join(' ', faults)}");
        }
        Directory.Delete(home, recursive: true);
        Console.WriteLine($"{rounds} updates killed, {midway} of them between the first and the last file; {bad} next starts ended badly");
        return bad == 0 ? 0 : 1;
    }

    /// <summary>The moment is a number of answered requests and some milliseconds more.</summary>
    static void KillMidway(Revision revision, string home, Random chance)
    {
        using var client = Process.Start(new ProcessStartInfo("dotnet",
            [Program, "--headless", "--device", "phone", "--home", home, "--updates", revision.Server.Address, "--frames", "3000"])
            { RedirectStandardOutput = true, RedirectStandardError = true })!;
        client.BeginOutputReadLine();
        client.BeginErrorReadLine();
        int requests = chance.Next(1, FileCount + 3);
        while (revision.Server.Requests.Count < requests && !client.HasExited)
            Thread.Sleep(1);
        Thread.Sleep(chance.Next(LongestDelay));
        client.Kill();
        client.WaitForExit();
    }

    static bool Finish(Revision revision, string home)
    {
        var options = new GameOptions { UpdateServer = revision.Server.Address };
        (options.Engine.Form, options.Engine.IsPhone, options.Engine.Home) = (RunForm.Headless, true, home);
        Game.Start(options);
        EngineLog.Enabled = false;
        bool isUp = App.RunUntil(() => GameManager.initialize, 2000);
        App.Stop();
        return isUp;
    }
}
