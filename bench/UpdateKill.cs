using System.Diagnostics;
using Practice;

namespace Bench;

/// <summary>
/// Kills the client at random moments of an update, and while it throws away content that is older than the program. However
/// often that happens, the next start must end with every file as the server's list says, the server's version, and nothing
/// left over.
/// </summary>
static class UpdateKill
{
    const int FileCount = 20, LargestFile = 400_000, LongestDelay = 12, OldFiles = 3000;

    static readonly string Program = typeof(Game).Assembly.Location;

    public static int Run(string[] arguments)
    {
        int rounds = arguments is [var count] ? int.Parse(count) : 50;
        string home = Directory.CreateTempSubdirectory("home-").FullName;
        string packaged = Path.GetFullPath("build/packaged");
        using var revision = new Revision(packaged);
        var chance = new Random(1);
        int bad = 0, midway = 0, cleaning = 0;
        for (int round = 1; round <= rounds; round++)
        {
            for (int i = 0; i < FileCount; i++)
                revision.Put($"data/part{i}.bin", new string((char)('a' + chance.Next(26)), chance.Next(1, LargestFile)));
            revision.Publish($"1.0.{round + 1}");
            if (round % 2 == 0)
            {
                KillCleaning(revision, home, chance);
                cleaning += OldCachesOf(home).Length > 0 ? 1 : 0;
            }
            else
            {
                KillMidway(revision, home, chance);
                int left = revision.FindFaults(home).Length;
                midway += left is > 0 and < FileCount ? 1 : 0;
            }

            bool isUp = Finish(revision, home);
            string[] faults = [.. revision.FindFaults(home), .. FindLeftovers(home, $"1.0.{round + 1}")];
            if (isUp && faults.Length == 0)
                continue;
            bad++;
            Console.WriteLine($"round {round}: {(isUp ? "" : "the game did not come up; ")}not as listed: {string.Join(' ', faults)}");
        }
        Directory.Delete(home, recursive: true);
        Console.WriteLine($"{rounds} updates killed, {midway} of them between the first and the last file, {cleaning} while old content was deleted; {bad} next starts ended badly");
        return bad == 0 ? 0 : 1;
    }

    static string[] OldCachesOf(string home) => Directory.GetDirectories(Path.GetFullPath(Revision.CacheOf(home) + ".."), "*.old");

    static IEnumerable<string> FindLeftovers(string home, string version)
    {
        string cache = Revision.CacheOf(home), stored = Files.ToText(File.ReadAllBytes(cache + "version.txt"));
        if (stored != version)
            yield return $"version.txt says {stored}";
        foreach (string left in OldCachesOf(home))
            yield return left;
        // a half-written file stays for ten minutes, as another window could be writing it
        foreach (string file in Directory.GetFiles(cache, "*", SearchOption.AllDirectories).Where(file => file.Contains("/old/")))
            yield return file;
    }

    /// <summary>The moment is a number of answered requests and some milliseconds more.</summary>
    static void KillMidway(Revision revision, string home, Random chance)
    {
        int requests = chance.Next(1, FileCount + 3);
        Kill(revision, home, () => revision.Server.Requests.Count >= requests, chance.Next(LongestDelay));
    }

    /// <summary>The content in the cache is from before the program, which deletes it.</summary>
    static void KillCleaning(Revision revision, string home, Random chance)
    {
        string cache = Revision.CacheOf(home);
        Directory.CreateDirectory(cache + "old");
        for (int i = 0; i < OldFiles; i++)
            File.WriteAllText($"{cache}old/{i}", "");
        File.WriteAllText(cache + "version.txt", "1.0.0");
        Kill(revision, home, () => !File.Exists(cache + "version.txt"), chance.Next(LongestDelay));
    }

    static void Kill(Revision revision, string home, Func<bool> isTime, int delay)
    {
        using var client = Process.Start(new ProcessStartInfo("dotnet",
            [Program, "--headless", "--device", "phone", "--home", home, "--updates", revision.Server.Address, "--frames", "3000"])
            { RedirectStandardOutput = true, RedirectStandardError = true })!;
        client.BeginOutputReadLine();
        client.BeginErrorReadLine();
        while (!isTime() && !client.HasExited)
            Thread.Sleep(1);
        Thread.Sleep(delay);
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
