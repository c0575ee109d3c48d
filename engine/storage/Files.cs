using System.Text;

namespace Engine;

/// <summary>Files that are read again later.</summary>
public static class Files
{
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
        catch (DirectoryNotFoundException)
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
        foreach (string file in Directory.GetFiles(folder, "*.new", SearchOption.AllDirectories))
        {
            if (Guid.TryParseExact(Path.GetExtension(Path.GetFileNameWithoutExtension(file)).TrimStart('.'), "N", out _)
                && File.GetLastWriteTimeUtc(file) < young)
                File.Delete(file);
        }
    }

    public static void Replace(string path, string text) => Replace(path, Encoding.UTF8.GetBytes(text));

    /// <summary>UTF-8 text without the mark that some programs put in front.</summary>
    public static string ToText(ReadOnlySpan<byte> bytes) =>
        Encoding.UTF8.GetString(bytes.StartsWith(Encoding.UTF8.Preamble) ? bytes[3..] : bytes);

    /// <summary>Another window may be doing the same. What stays goes at the next start.</summary>
    static void DeleteOld(string folder)
    {
        try
        {
            Directory.Delete(folder, recursive: true);
        }
        catch (IOException error)
        {
            EngineLog.Warning($"{folder} could not be deleted: {error.Message}");
        }
    }
}
