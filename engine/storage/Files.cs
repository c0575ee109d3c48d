using System.Text;

namespace Engine;

/// <summary>Files that are read again later.</summary>
public static class Files
{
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
    /// Deletes a folder in one step: a program that is killed meanwhile finds all of it at its next start, or nothing.
    /// </summary>
    public static void DeleteFolder(string folder)
    {
        string old = OldNameOf(folder);
        if (Directory.Exists(old))
            Directory.Delete(old, recursive: true);
        if (!Directory.Exists(folder))
            return;
        Directory.Move(folder, old);
        Directory.Delete(old, recursive: true);
    }

    /// <summary>Deletes what a program left behind that was killed while it replaced files or deleted the folder.</summary>
    public static void RemoveLeftovers(string folder)
    {
        if (Directory.Exists(OldNameOf(folder)))
            Directory.Delete(OldNameOf(folder), recursive: true);
        if (!Directory.Exists(folder))
            return;
        foreach (string file in Directory.EnumerateFiles(folder, "*.new", SearchOption.AllDirectories))
        {
            if (Guid.TryParseExact(Path.GetExtension(Path.GetFileNameWithoutExtension(file)).TrimStart('.'), "N", out _))
                File.Delete(file);
        }
    }

    public static void Replace(string path, string text) => Replace(path, Encoding.UTF8.GetBytes(text));

    /// <summary>UTF-8 text without the mark that some programs put in front.</summary>
    public static string ToText(ReadOnlySpan<byte> bytes) =>
        Encoding.UTF8.GetString(bytes.StartsWith(Encoding.UTF8.Preamble) ? bytes[3..] : bytes);

    static string OldNameOf(string folder) => folder.TrimEnd('/') + ".old";
}
