using System.Runtime.InteropServices;

namespace Tests.Storage;

public class StorageTests : IDisposable
{
    readonly string home = Directory.CreateTempSubdirectory("home-").FullName;

    string SettingsFile => home + "/settings.json";

    public StorageTests() => Start();

    public void Dispose()
    {
        App.Stop();
        Directory.Delete(home, recursive: true);
    }

    void Start() => App.Start(new EngineOptions { Form = RunForm.Headless, Home = home });

    void Restart()
    {
        App.Stop();
        Start();
    }

    [Fact]
    public void What_a_killed_program_left_behind_goes_and_what_another_window_is_writing_stays()
    {
        string folder = home + "/content", left = $"{folder}/a.txt.{Guid.NewGuid():N}.new", young = $"{folder}/b.txt.{Guid.NewGuid():N}.new";
        foreach (string file in new[] { left, young, folder + "/c.new", folder + ".old/d", $"{folder}.{Guid.NewGuid():N}.old/e", home + "/contents.old" })
            Files.Replace(file, "x");
        File.SetLastWriteTimeUtc(left, DateTime.UtcNow.AddHours(-1));
        Files.RemoveLeftovers(folder + "/");
        Assert.Equal(["content", "contents.old"], Directory.GetFileSystemEntries(home, "content*").Select(Path.GetFileName).Order());
        Assert.Equal([young, folder + "/c.new"], Directory.GetFiles(folder).Order());

        Parallel.For(0, 8, _ => Files.DeleteFolder(folder + "/"));
        Assert.Equal([home + "/contents.old"], Directory.GetFileSystemEntries(home, "content*"));
    }

    [Fact]
    public void A_folder_that_cannot_be_renamed_is_deleted_all_the_same()
    {
        string folder = $"{home}/{new string('a', 240)}"; // no name can be longer than 255
        Files.Replace(folder + "/inner/file", "x");
        Files.DeleteFolder(folder);
        Assert.False(Directory.Exists(folder));

        var said = new List<string>();
        void Hear(LogEntry entry) => said.Add(entry.Text);
        EngineLog.Shown += Hear;
        Files.DeleteFolder(folder);
        EngineLog.Shown -= Hear;
        Assert.Empty(said);
    }

    [Fact]
    public void What_a_start_as_root_has_left_keeps_nobody_from_playing()
    {
        string root = $"/tmp/{Guid.NewGuid():N}"; // others may not look into the tests' own folder
        string folder = root + "/content", left = $"{folder}/a.txt.{Guid.NewGuid():N}.new";
        Files.Replace(left, "x");
        File.SetLastWriteTimeUtc(left, DateTime.UtcNow.AddHours(-1));
        Files.Replace($"{folder}.{Guid.NewGuid():N}.old/b.txt", "x");
        int self = ActAs(65534); // nobody
        try
        {
            Files.RemoveLeftovers(folder);
            Files.DeleteFolder(folder);
        }
        finally
        {
            ActAs(self);
            Directory.Delete(root, recursive: true);
        }
    }

    [Fact]
    public void Settings_outlive_the_program_with_their_types()
    {
        Settings.Set("count", 3);
        Settings.Set("volume", 1f);
        Settings.Set("name", "青云 \"x\"\n");
        Settings.Set("gone", 1);
        Settings.Delete("gone");
        Restart();
        Assert.Equal((3, 1f, "青云 \"x\"\n"), (Settings.Get("count", 0), Settings.Get("volume", 0f), Settings.Get("name", "")));
        Assert.Equal((7, 0.5f, "none"), (Settings.Get("volume", 7), Settings.Get("count", 0.5f), Settings.Get("count", "none")));
        Assert.False(Settings.Has("gone"));
    }

    [Fact]
    public void Settings_are_written_a_second_after_a_change()
    {
        Settings.Set("count", 3);
        App.RunFrames(25);
        Assert.False(File.Exists(SettingsFile));
        Settings.Set("count", 4);
        App.RunFrames(10);
        Assert.Contains("\"count\": 4", File.ReadAllText(SettingsFile));
    }

    [Fact]
    public void Nothing_is_lost_in_whatever_frame_the_program_ends()
    {
        for (int frames = 28; frames < 34; frames++)
        {
            Settings.Set("count", frames);
            App.RunFrames(frames);
            Restart();
            Assert.Equal(frames, Settings.Get("count", 0));
        }
    }

    [Fact]
    public void Two_windows_of_one_player_keep_each_others_settings()
    {
        Settings.Set("count", 3);
        Settings.Set("gone", 1);
        Settings.Save();
        File.WriteAllText(SettingsFile, """{ "count": 4, "gone": 1, "other": "青云" }""");
        Settings.Set("name", "x");
        Settings.Delete("gone");
        Restart();
        Assert.Equal((4, "青云", "x", false), (Settings.Get("count", 0), Settings.Get("other", ""), Settings.Get("name", ""), Settings.Has("gone")));
    }

    [Fact]
    public void Secrets_are_not_readable_in_the_file()
    {
        Settings.Protect("password");
        Settings.Set("password", "open sesame");
        Restart();
        Assert.DoesNotContain("sesame", File.ReadAllText(SettingsFile));
        Assert.Equal("open sesame", Settings.Get("password", ""));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(home + "/settings.key"));

        // as after the next start of the program, before anybody has said again that it is a secret
        App.Stop();
        File.WriteAllText(SettingsFile, File.ReadAllText(SettingsFile).Replace("password", "word"));
        Start();
        Settings.Set("count", 3);
        Restart();
        Assert.DoesNotContain("sesame", File.ReadAllText(SettingsFile));
        Assert.Equal(("open sesame", 3), (Settings.Get("word", ""), Settings.Get("count", 0)));

        App.Stop();
        File.Delete(home + "/settings.key");
        Start();
        Assert.False(Settings.Has("word"));
    }

    [Fact]
    public void Damaged_settings_are_put_aside()
    {
        App.Stop();
        File.WriteAllText(SettingsFile, "{ \"count\": 3, ");
        Start();
        Assert.Equal(0, Settings.Get("count", 0));
        Assert.Equal("{ \"count\": 3, ", File.ReadAllText(SettingsFile + ".damaged"));
    }

    [Fact]
    public void Settings_that_nobody_may_read_are_told_before_the_game_begins()
    {
        Settings.Protect("password");
        Settings.Set("password", "open sesame");
        App.Stop();
        File.Delete(home + "/settings.key");
        Directory.CreateDirectory(home + "/settings.key");
        Assert.Contains("settings.key", Assert.Throws<StartException>(Start).Message);
    }

    [Theory]
    [InlineData("a.ab", true)]
    [InlineData("deep/er/a.ab", true)]
    [InlineData("a..b/x..ab", true)]
    [InlineData("x/../a.ab", true)]
    [InlineData("../a.ab", false)]
    [InlineData("x/../../a.ab", false)]
    [InlineData("..\\a.ab", false)]
    [InlineData("/etc/passwd", false)]
    [InlineData("", false)]
    [InlineData(".", false)]
    [InlineData("..", false)]
    [InlineData("a/", false)]
    [InlineData("a\0b", false)]
    public void Names_become_paths_only_inside_their_folder(string name, bool isInside) =>
        Assert.Equal(isInside, Folders.Inside(home, name)?.StartsWith(home + "/", StringComparison.Ordinal) == true);

    [Fact]
    public void Addresses_of_packaged_files_lead_into_the_packaged_folder()
    {
        App.Stop();
        Directory.CreateDirectory(home + "/packaged/AssetBundles");
        File.WriteAllText(home + "/packaged/AssetBundles/a.txt", "hello");
        App.Start(new EngineOptions { Form = RunForm.Headless, Home = home, Packaged = home + "/packaged/" });
        string start = $"jar:file://{Folders.Data}!/assets/";
        var reading = LocalReader.Read(start + "AssetBundles/a.txt");
        var missing = LocalReader.Read(start + "AssetBundles/b.txt");
        App.RunFrames(1);
        Assert.Equal("hello"u8, (byte[])reading.Result!);
        Assert.NotNull(missing.Error);
        Assert.False(LocalReader.TryRead(start + "../settings.json", out _, out _));
        Assert.True(LocalReader.TryRead($"file://{home}/packaged/AssetBundles/a.txt", out _, out _));
    }

    /// <summary>Whose rights this thread has with files. Only root can change that.</summary>
    [DllImport("libc", EntryPoint = "setfsuid")]
    static extern int ActAs(int user);
}
