namespace Tests.Tools;

/// <summary>The content of the game in a folder where it can be broken. Music is a single note there, and paths are left out: they would only take time.</summary>
public sealed class ContentCopy : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("content-").FullName;

    public ContentCopy()
    {
        foreach (string file in Directory.EnumerateFiles(Repository.Content, "*", SearchOption.AllDirectories).Where(file => !file.EndsWith(".paths")))
        {
            string copy = Path.Combine(Content, Path.GetRelativePath(Repository.Content, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            if (file.EndsWith(".sound"))
                File.WriteAllText(copy, "sound beat=1\n  phrase a \"1\"\n  flute play=a");
            else
                File.Copy(file, copy);
        }
    }

    public static string Client => Path.Combine(Repository.Root, "client");
    public string Content => $"{folder}/content";
    public string Build => $"{folder}/build";

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
