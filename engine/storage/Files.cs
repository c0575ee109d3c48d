using System.Text;

namespace Engine;

/// <summary>Files that are read again later.</summary>
public static class Files
{
    /// <summary>Stands in a text for whatever was not UTF-8.</summary>
    public const char Garbled = '\uFFFD';

    const string OldEnd = ".old";

    static readonly TimeSpan LongestWrite = TimeSpan.FromMinutes(10);

    /// <summary>
    /// Writes beside the old file, which the new one then replaces: whatever happens meanwhile, there is always a whole one.
    /// </summary>
    public static void Replace(string path, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        string beside = $"{path}.{Guid.NewGuid():N}.new";
        try
        {
            using (var file = new FileStream(beside, FileMode.CreateNew, FileAccess.Write))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: true);
            }
            File.Move(beside, path, overwrite: true);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }

    /// <summary>
    /// Deletes a folder, where possible in one step: a program that is killed meanwhile finds all of it at its next start, or nothing.
    /// </summary>
    public static void DeleteFolder(string folder)
    {
        string old = $"{folder.TrimEnd('/')}.{Guid.NewGuid():N}{OldEnd}";
        try
        {
            Directory.Move(folder, old);
        }
        catch (IOException) when (!Directory.Exists(folder))
        {
            return; // there is none, or another window has been faster
        }
        catch (IOException)
        {
            old = folder; // not every folder can be renamed: it may be a disk of its own
        }
        DeleteOld(old);
    }

    /// <summary>
    /// Deletes what a program left behind that was killed while it replaced files or deleted the folder. Young files may be
    /// another window's, which is writing them.
    /// </summary>
    public static void RemoveLeftovers(string folder)
    {
        folder = Path.GetFullPath(folder).TrimEnd('/');
        if (Path.GetDirectoryName(folder) is { } parent && Directory.Exists(parent))
        {
            foreach (string old in Directory.GetDirectories(parent, $"{Path.GetFileName(folder)}.*{OldEnd[1..]}"))
                DeleteOld(old);
        }
        if (!Directory.Exists(folder))
            return;
        var young = DateTime.UtcNow - LongestWrite;
        foreach (string file in Directory.GetFiles(folder, "*.new", new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true }))
        {
            if (Guid.TryParseExact(Path.GetExtension(Path.GetFileNameWithoutExtension(file)).TrimStart('.'), "N", out _)
                && File.GetLastWriteTimeUtc(file) < young)
                DeleteOld(file);
        }
    }

    public static void Replace(string path, string text) => Replace(path, Encoding.UTF8.GetBytes(text));

    /// <summary>UTF-8 text without the mark that some programs put in front.</summary>
    public static string ToText(ReadOnlySpan<byte> bytes) =>
        Encoding.UTF8.GetString(bytes.StartsWith(Encoding.UTF8.Preamble) ? bytes[3..] : bytes);

    /// <summary>
    /// A file or a folder. Another window may be doing the same, or it belongs to another user, as after a start as root: what stays
    /// keeps nobody from playing.
    /// </summary>
    static void DeleteOld(string path)
    {
        try
        {
            if (Directory.Exists(path))
                Directory.Delete(path, recursive: true);
            else
                File.Delete(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"{path} could not be deleted: {error.Message}");
        }
    }
}

/// <summary>Where files lie. All paths are written with "/" and without a last one.</summary>
public static class Folders
{
    static string? persistent, packaged;
    static bool isPassing;

    /// <summary>Where players' files lie by default, whether or not the folder is there yet.</summary>
    static string UsualHome(EngineOptions options) => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), options.Folder);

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
            string folder = persistent ?? App.Options.Home ?? UsualHome(App.Options);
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
    public static string? HomeOf(EngineOptions options) => options.Home ?? (options.Form == RunForm.Headless ? null : UsualHome(options));

    static string FindPersistent()
    {
        string? folder = HomeOf(App.Options);
        if (folder == null)
        {
            isPassing = true;
            folder = Directory.CreateTempSubdirectory(App.Options.Folder + "-").FullName;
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

/// <summary>
/// Reads files of this machine by path or address: "file://…", "file:///…", and "jar:file://…!/assets/…", which is how a
/// phone names what was packaged with the program.
/// </summary>
public static class LocalReader
{
    const string PackagedStart = "jar:file://", PackagedFolder = "!/assets/", FileStart = "file://";

    /// <summary>The plain path of an address; nothing when it leads out of the packaged folder.</summary>
    public static string? PathOf(string address)
    {
        if (address.StartsWith(PackagedStart, StringComparison.Ordinal))
        {
            int at = address.IndexOf(PackagedFolder, StringComparison.Ordinal);
            return at < 0 ? null : Folders.Inside(Folders.Packaged, address[(at + PackagedFolder.Length)..].TrimStart('/'));
        }
        return address.StartsWith(FileStart, StringComparison.Ordinal) ? address[FileStart.Length..] : address;
    }

    /// <summary>Reads on another thread. The result is an array of bytes, or there is an error text.</summary>
    public static Operation Read(string address)
    {
        var operation = new Operation();
        App.Form.Workers.Run(() =>
        {
            if (TryRead(address, out byte[] bytes, out string error))
                operation.Finish(bytes);
            else
                operation.Fail(error);
        });
        return operation;
    }

    /// <summary>Copies on another thread, so that there is a whole file or none. The result is the path, or there is an error text.</summary>
    public static Operation Copy(string address, string path)
    {
        var operation = new Operation();
        App.Form.Workers.Run(() =>
        {
            if (!TryRead(address, out byte[] bytes, out string error))
            {
                operation.Fail(error);
                return;
            }
            try
            {
                Files.Replace(path, bytes);
                operation.Finish(path);
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                operation.Fail(failure.Message);
            }
        });
        return operation;
    }

    public static bool TryRead(string address, out byte[] bytes, out string error)
    {
        (bytes, error) = ([], "");
        try
        {
            if (PathOf(address) is { } path)
                bytes = File.ReadAllBytes(path);
            else
                error = $"{address} is no address of a local file";
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            error = failure.Message;
        }
        return error == "";
    }
}
