namespace Engine;

/// <summary>Where files lie. All paths are written with "/" and without a last one.</summary>
public static class Folders
{
    static string? persistent, packaged;
    static bool isPassing;

    /// <summary>Where players' files lie by default, whether or not the folder is there yet.</summary>
    static string Home => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "school");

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

    /// <summary>A program that can save nothing is better told before it begins.</summary>
    internal static void Start()
    {
        try
        {
            string probe = $"{Persistent}/{Guid.NewGuid():N}.new";
            File.WriteAllBytes(probe, []);
            File.Delete(probe);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            string folder = persistent ?? App.Options.Home ?? Home;
            Stop();
            throw new StartException($"Nothing can be saved in the folder \"{folder}\". Make it writable, or choose another one with --home.", error);
        }
    }

    internal static void Stop()
    {
        if (isPassing && Directory.Exists(persistent))
            Directory.Delete(persistent, recursive: true);
        (persistent, packaged, isPassing) = (null, null, false);
    }

    /// <summary>Where a program that is started with these options saves files; nothing when they go with it.</summary>
    public static string? HomeOf(EngineOptions options) => options.Home ?? (options.Form == RunForm.Headless ? null : Home);

    static string FindPersistent()
    {
        string? folder = HomeOf(App.Options);
        if (folder == null)
        {
            isPassing = true;
            folder = Directory.CreateTempSubdirectory("school-").FullName;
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
