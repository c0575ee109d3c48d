using Engine.UI;
using Practice;

namespace Bench;

/// <summary>
/// Damages each file of the packed content in turn and goes into the school. The player must get there, or read what is wrong.
/// </summary>
static class DamageBench
{
    const int MostFrames = 1500, FramesInSchool = 150, Flips = 3;
    const int MostSeconds = 120;

    static readonly (string Name, Func<byte[], byte[]?> Change)[] Ways =
    [
        ("missing", _ => null),
        ("cut in half", bytes => bytes[..(bytes.Length / 2)]),
        ("bits flipped", Flip),
    ];

    public static int Run(string[] arguments)
    {
        string copy = Directory.CreateTempSubdirectory("damaged-").FullName;
        Directory.CreateDirectory(copy + "/AssetBundles");
        string[] files = [.. Directory.GetFiles(PackedContent.Folder, "*", SearchOption.AllDirectories).Select(file => file[(PackedContent.Folder.Length + 1)..]).Order()];
        foreach (string file in files)
            File.CreateSymbolicLink($"{copy}/{file}", $"{PackedContent.Folder}/{file}");
        int silent = 0;
        foreach (string file in files.Where(file => arguments.Length == 0 || arguments.Any(file.Contains)))
        {
            foreach (var (name, change) in Ways)
            {
                File.Delete($"{copy}/{file}");
                if (change(File.ReadAllBytes($"{PackedContent.Folder}/{file}")) is { } damaged)
                    File.WriteAllBytes($"{copy}/{file}", damaged);
                using var watch = new Timer(_ =>
                {
                    Console.WriteLine($"{file} {name}: the program hangs");
                    Environment.Exit(1);
                }, null, MostSeconds * 1000, Timeout.Infinite);
                string end = Play(copy);
                silent += end == "" ? 1 : 0;
                Console.WriteLine($"{file} {name}: {(end == "" ? "THE PLAYER WAITS AND READS NOTHING" : end)}");
            }
            File.Delete($"{copy}/{file}");
            File.CreateSymbolicLink($"{copy}/{file}", $"{PackedContent.Folder}/{file}");
        }
        Directory.Delete(copy, recursive: true);
        Console.WriteLine($"{silent} times the player read nothing");
        return silent == 0 ? 0 : 1;
    }

    /// <summary>How it ended; empty when the player neither got anywhere nor was told anything.</summary>
    static string Play(string packaged)
    {
        using var server = new PracticeServer(new PracticeOptions { HasOwnClock = true, StartTime = 1_800_000_000 });
        var (output, errors) = (Console.Out, Console.Error);
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        try
        {
            using var game = new PlayedGame(change: options =>
            {
                options.Engine.Packaged = packaged;
                options.Server = ("127.0.0.1", server.PortOf(ServerRole.Login));
            });
            return Enter();
        }
        catch (StartException error)
        {
            return error.Message;
        }
        finally
        {
            Console.SetOut(output);
            Console.SetError(errors);
        }
    }

    static string Enter()
    {
        string told = "";
        bool hasAsked = false;
        int inSchool = 0;
        for (int frame = 0; frame < MostFrames && inSchool < FramesInSchool; frame++)
        {
            App.RunFrames(1);
            if (PlayedGame.Box is { } box)
            {
                told = box.ReplaceLineEndings(" ");
            }
            if (!hasAsked && PlayedGame.UI("Login/Main") != null)
            {
                hasAsked = true;
                Util.CallMethod("Login.Start", "player", "player");
            }
            if (PlayedGame.UI("MainPanel/Main") != null && PlayedGame.UI("Loading/Main") == null)
                inSchool++;
        }
        if (told == "" && PlayedGame.TextOf(Stage.Current.Root) is var plain && plain.Contains("[ 退出 ]"))
            told = plain.ReplaceLineEndings(" ");
        return inSchool > 0 ? "in the school. " + told : told == "" ? "" : "reads: " + told;
    }

    static byte[] Flip(byte[] bytes)
    {
        var chance = new Random(bytes.Length);
        for (int i = 0; i < Flips; i++)
            bytes[chance.Next(bytes.Length)] ^= (byte)(1 << chance.Next(8));
        return bytes;
    }
}
