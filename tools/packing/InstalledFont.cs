namespace Tools;

/// <summary>A ".font" file lists fonts by their file names; the first one that this machine has is taken.</summary>
static class InstalledFont
{
    static readonly string[] Folders =
        ["/usr/share/fonts", "/usr/local/share/fonts", Environment.GetFolderPath(Environment.SpecialFolder.Fonts)];

    static readonly Lazy<Dictionary<string, string>> Installed = new(() => Folders.Where(Directory.Exists)
        .SelectMany(folder => Directory.EnumerateFiles(folder, "*.tt?", SearchOption.AllDirectories))
        .GroupBy(path => Path.GetFileName(path)!).ToDictionary(same => same.Key, same => same.First()));

    public static string? Find(SourceFile list) => list.Text.Split('\n', StringSplitOptions.TrimEntries)
        .Select(name => Installed.Value.GetValueOrDefault(name)).FirstOrDefault(path => path != null);

    /// <summary>Fonts are large: their size tells them apart well enough.</summary>
    public static string KeyOf(SourceFile list) => Find(list) is { } path ? $"{path} {new FileInfo(path).Length}" : "";
}
