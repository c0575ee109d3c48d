namespace Engine;

/// <summary>Where files lie. All paths are written with "/" and without a last one.</summary>
public static class Folders
{
    static string? persistent, packaged;
    static bool isPassing;

    /// <summary>The program's own folder.</summary>
    public static string Data { get; } = Clean(AppContext.BaseDirectory);

    /// <summary>What the program may write and finds again at its next start.</summary>
    public static string Persistent => persistent ??= FindPersistent();

    /// <summary>Content that came with the program.</summary>
    public static string Packaged => packaged ??= Clean(App.Options.Packaged ?? FindPackaged());

    /// <summary>
    /// The path of a file below a folder; nothing when the name would lead out of it. Every name that comes from a list,
    /// a server or a script goes through here.
    /// </summary>
    public static string? Inside(string folder, string name)
    {
        if (name == "" || name.Contains('\0') || Path.IsPathRooted(name) || name[^1] is '/' or '\\')
            return null;
        string root = Clean(Path.GetFullPath(folder)) + "/";
        string path = Clean(Path.GetFullPath(root + name.Replace('\\', '/')));
        return path.StartsWith(root, StringComparison.Ordinal) ? path : null;
    }

    /// <summary>Whether a whole path lies below a folder.</summary>
    public static bool IsInside(string folder, string path) => path != "" && !path.Contains('\0')
        && Clean(path).StartsWith(Clean(folder) + "/", StringComparison.Ordinal);

    internal static void Stop()
    {
        if (isPassing && Directory.Exists(persistent))
            Directory.Delete(persistent, recursive: true);
        (persistent, packaged, isPassing) = (null, null, false);
    }

    static string FindPersistent()
    {
        string folder;
        if (App.Options.Home is { } home)
        {
            folder = home;
        }
        else if (App.Options.Form == RunForm.Headless)
        {
            isPassing = true;
            folder = Directory.CreateTempSubdirectory("school-").FullName;
        }
        else
        {
            folder = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "school");
        }
        if (App.Options.IsPhone)
            folder = Path.Combine(folder, "phone");
        Directory.CreateDirectory(folder);
        return Clean(folder);
    }

    static string FindPackaged()
    {
        for (var folder = new DirectoryInfo(Data); folder != null; folder = folder.Parent)
        {
            string built = Path.Combine(folder.FullName, "build", "packaged");
            if (Directory.Exists(built))
                return built;
        }
        return Path.Combine(Data, "packaged");
    }

    static string Clean(string path) => Path.GetFullPath(path).Replace('\\', '/').TrimEnd('/');
}
