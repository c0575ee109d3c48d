namespace Practice;

/// <summary>
/// Keeps a world in a folder. Its text is written whole and then takes the old one's place, so there is always one that can be read.
/// It stands there twice: when a disk or a hand damages one of the two, the schools go on from the other.
/// One server at a time may write there; whoever comes second plays with a copy.
/// </summary>
sealed class Keeper : IDisposable
{
    const string Name = "schools";

    static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(50);

    readonly string folder, path, twin;
    readonly World world;
    readonly Action<string> warn;
    readonly FileStream? claim;
    string written = "";
    bool isFailing;

    /// <param name="patience">The server of a game that has just been closed may still be writing.</param>
    public Keeper(string folder, World world, TimeSpan patience, Action<string> warn)
    {
        (this.folder, this.world, this.warn) = (folder, world, warn);
        (path, twin) = ($"{folder}/{Name}.settings", $"{folder}/{Name}-copy.settings");
        Directory.CreateDirectory(folder);
        claim = Claim(DateTime.UtcNow + patience);
        if (claim != null)
            Files.RemoveLeftovers(folder);
        else
            Tell("Another game is open. This one plays with a copy of its school, and nothing that is done here is kept.",
                "另一个窗口正开着游戏。这里是同一所学校的副本，在这里做的一切都不会保存。");
    }

    /// <summary>Goes on with what was kept, and gives the second in which that was.</summary>
    public uint Resume(uint now, bool isNew)
    {
        string[] kept = [.. new[] { path, twin }.Where(File.Exists).DistinctBy(File.ReadAllText)];
        if (kept.Length == 0)
            return now;
        if (isNew)
        {
            warn($"The schools begin anew; the old ones are kept in {string.Join(", ", kept.Select(SetAside))}\n"
                + $"To go back to them, end the game and put that file in the place of {path}");
            return now;
        }
        var damage = new Dictionary<string, string>();
        foreach (var (file, isWhole) in Attempts(kept))
        {
            try
            {
                uint second = Resume(file, now, isWhole);
                if (file == twin)
                    TellOfTwin(damage.GetValueOrDefault(path), second);
                return second;
            }
            catch (SettingsException error)
            {
                damage[file] = error.Message;
            }
        }
        var asides = kept.Select(file => SetAside(file, damage[file])).ToList();
        Tell($"{string.Join('\n', asides)}\nThe kept schools cannot be read and begin anew. They are kept in {folder}\n"
            + $"To take them back, end the game, mend the lines named above, and put the file in the place of {Path.GetFileName(path)}",
            $"保存的学校无法读取，只能从头开始。旧存档没有删除，在 {folder}\n"
            + $"想找回它，请关闭游戏，改正 {string.Join("或 ", asides.Select(PlaceOf))}的错误，再用这个文件替换 {Path.GetFileName(path)}");
        return now;
    }

    /// <summary>Gives the reason, in words for the players, when that fails for the first time.</summary>
    public string? Write(string text)
    {
        int end = text.LastIndexOf('\n', text.Length - 2);
        if (claim == null || text.AsSpan(0, end).SequenceEqual(written))
            return null;
        try
        {
            Files.Replace(path, text);
            Files.Replace(twin, text);
            (written, isFailing) = (text[..end], false);
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            if (isFailing)
                return null;
            isFailing = true;
            warn($"The schools cannot be kept at the moment: {error.Message}");
            return "学校暂时无法保存，磁盘可能已满。恢复之前请不要关闭游戏。";
        }
    }

    public void Dispose() => claim?.Dispose();

    /// <summary>Of two files that were written at once, the one that lacks nothing goes first. An older one that somebody takes back may.</summary>
    static IEnumerable<(string File, bool IsWhole)> Attempts(string[] kept)
    {
        var any = kept.Select(file => (file, false));
        return kept.DistinctBy(file => File.ReadLines(file).LastOrDefault()).Count() < kept.Length ? kept.Select(file => (file, true)).Concat(any) : any;
    }

    uint Resume(string file, uint now, bool isWhole)
    {
        var changed = world.Resume(Path.GetFileName(file), File.ReadAllText(file), now, isWhole, out uint second, out var lost);
        if (lost.Count > 0)
        {
            string aside = SetAside(file);
            Tell($"{string.Join('\n', lost)}\nThis is left out, since the game no longer has it. All of it is kept in {aside}",
                $"游戏里已经没有的东西（{lost.Count} 处）没有恢复，其余照旧。原来的存档在 {aside}");
        }
        foreach (var character in changed)
        {
            Tell($"practice.settings has changed for {character.Id}, whose school goes on as it was played. --new-school begins it as the settings say now.",
                $"practice.settings 里“{character.Name}”的设定改过了，学校仍照原样继续。想按新设定重新开始，请用 ./run --new-school 启动；旧学校会另外保存。");
        }
        return Math.Min(second, now);
    }

    /// <param name="damage">What is wrong with the other file, if it is there.</param>
    void TellOfTwin(string? damage, uint second)
    {
        string time = $"{DateTimeOffset.FromUnixTimeSeconds(second).LocalDateTime:yyyy-MM-dd HH:mm}";
        if (damage == null)
        {
            Tell($"{path} is gone. The schools go on from the copy beside it, as they were at {time}; --new-school begins them anew.",
                $"保存的学校不见了，已从备份恢复到 {time} 的样子。想重新开始，请用 ./run --new-school 启动。");
            return;
        }
        string aside = SetAside(path, damage);
        Tell($"{aside}\nThat is the damaged {path}. The schools go on from the copy beside it, as they were at {time}",
            $"保存的学校有损坏，已从备份恢复到 {time} 的样子，可以照常继续。\n损坏之处见 {PlaceOf(aside)}");
    }

    /// <summary>Where the first of the mistakes in a file is.</summary>
    static string PlaceOf(string mistakes) => mistakes.Split(':', 3) is [var file, var line, _] ? $"{file} 第 {line} 行" : $"{mistakes.Split(':')[0]} ";

    void Tell(string warning, string news)
    {
        warn(warning);
        world.Untold.Add(news);
    }

    /// <summary>What was kept stays in its place, too, until something new is.</summary>
    string SetAside(string file)
    {
        if (claim == null)
            return file;
        int number = 1;
        while (File.Exists($"{folder}/{Name}-{number}.settings"))
            number++;
        string aside = $"{folder}/{Name}-{number}.settings";
        File.Copy(file, aside);
        return aside;
    }

    /// <summary>Gives what is wrong with the file, under its new name.</summary>
    string SetAside(string file, string damage) => damage.Replace(Path.GetFileName(file), Path.GetFileName(SetAside(file)));

    FileStream? Claim(DateTime end)
    {
        while (true)
        {
            try
            {
                return new FileStream($"{folder}/in-use", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException)
            {
                if (DateTime.UtcNow >= end)
                    return null;
                Thread.Sleep(Pause);
            }
        }
    }
}
