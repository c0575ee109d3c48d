namespace Engine.UI;

/// <summary>Finds one with Chinese characters on this machine.</summary>
public static class SystemFont
{
    static readonly string[] Names = ["wqy-microhei.ttc", "NotoSansSC-Regular.ttf"];

    static readonly string[] Folders =
        ["/usr/share/fonts", "/usr/local/share/fonts", Environment.GetFolderPath(Environment.SpecialFolder.Fonts)];

    static readonly Lazy<Font> Found = new(() => new Font(Read()));

    /// <summary>Read once, however often the engine is started in a process.</summary>
    public static Font Shared => Found.Value;

    static byte[] Read()
    {
        foreach (string folder in Folders.Where(Directory.Exists))
        {
            var files = Directory.EnumerateFiles(folder, "*.tt?", SearchOption.AllDirectories);
            if (files.FirstOrDefault(file => Names.Contains(Path.GetFileName(file))) is { } found)
                return File.ReadAllBytes(found);
        }
        throw new StartException("There is no font with Chinese characters. On Debian, install fonts-wqy-microhei.");
    }
}
