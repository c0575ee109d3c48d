namespace Practice;

/// <summary>
/// Keeps a world in a folder. Its text is written whole and then takes the old one's place, so there is always one that can be read.
/// One server at a time may write there; whoever comes second plays with a copy.
/// </summary>
sealed class Keeper : IDisposable
{
    const string Name = "schools";

    static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(50);

    readonly string folder, path;
    readonly World world;
    readonly Action<string> warn;
    readonly FileStream? claim;
    string written = "";
    bool isFailing;

    /// <param name="patience">The server of a game that has just been closed may still be writing.</param>
    public Keeper(string folder, World world, TimeSpan patience, Action<string> warn)
    {
        (this.folder, this.world, this.warn) = (folder, world, warn);
        path = $"{folder}/{Name}.settings";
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
        if (!File.Exists(path))
            return now;
        if (isNew)
        {
            warn($"The schools begin anew; the old ones are kept in {SetAside()}");
            return now;
        }
        try
        {
            var changed = world.Resume(Path.GetFileName(path), File.ReadAllText(path), now, out uint second, out var lost);
            if (lost.Count > 0)
            {
                string aside = SetAside();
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
        catch (SettingsException error)
        {
            string aside = SetAside();
            Tell($"{error.Message}\nThe kept schools cannot be read and begin anew. They are kept in {aside}",
                $"保存的学校无法读取，只能从头开始。原来的存档没有删除，在 {aside}");
            return now;
        }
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

    void Tell(string warning, string news)
    {
        warn(warning);
        world.Untold.Add(news);
    }

    /// <summary>What was kept stays in its place, too, until something new is.</summary>
    string SetAside()
    {
        if (claim == null)
            return path;
        int number = 1;
        while (File.Exists($"{folder}/{Name}-{number}.settings"))
            number++;
        string aside = $"{folder}/{Name}-{number}.settings";
        File.Copy(path, aside);
        return aside;
    }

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
