namespace Engine.UI;

/// <summary>Finds the font of the interface: the one that came with the program, or else one of this machine.</summary>
public static class Fonts
{
    /// <summary>Have Chinese and Latin characters.</summary>
    static readonly string[] Usual = ["wqy-microhei.ttc", "NotoSansSC-Regular.ttf"];

    static readonly string[] Folders =
        ["/usr/share/fonts", "/usr/local/share/fonts", Environment.GetFolderPath(Environment.SpecialFolder.Fonts)];

    static readonly Lazy<Dictionary<string, string>> Installed = new(() => Folders.Where(Directory.Exists)
        .SelectMany(folder => Directory.EnumerateFiles(folder, "*.tt?", SearchOption.AllDirectories))
        .GroupBy(path => Path.GetFileName(path)!).ToDictionary(same => same.Key, same => same.First()));

    /// <summary>By the file they came from: each is read once, however often the engine is started in a process.</summary>
    static readonly Dictionary<(string File, DateTime Written), Font> Read = [];

    /// <summary>The path of the first one that this machine has.</summary>
    public static string? Find(params IEnumerable<string> names) =>
        names.Select(name => Installed.Value.GetValueOrDefault(name)).FirstOrDefault(path => path != null);

    internal static Font Load()
    {
        var content = new FileInfo($"{Engine.Folders.Packaged}/{Assets.BuiltInFile}");
        var source = (content.FullName, content.Exists ? content.LastWriteTimeUtc : default);
        if (!Read.TryGetValue(source, out var font))
            Read[source] = font = new Font(Assets.BuiltInBundle()?.ReadFile(UIDefaults.BuiltInFont + ".ttf") ?? ReadInstalled());
        return font;
    }

    static byte[] ReadInstalled() => File.ReadAllBytes(Find(Usual)
        ?? throw new StartException("There is no font with Chinese characters. On Debian, install fonts-wqy-microhei."));
}
