/*
 * Holds the source files in memory by their path relative to the root, in ordinal order, so that
 * listing them does not depend on the file system. The public constructor reads from disk, while
 * With builds a changed copy from the files already loaded and leaves this one as it was.
 */
using System.Security.Cryptography;
using System.Text;

namespace Tools;

/// <summary>All files of the content in one revision.</summary>
sealed class ContentFolder
{
    readonly SortedDictionary<string, SourceFile> files = new(StringComparer.Ordinal);

    public ContentFolder(string root, string pattern = "*")
    {
        Root = root;
        // Forward slashes on every platform keep paths equal between machines, and In relies on
        // them to match folders.
        foreach (string path in Directory.EnumerateFiles(root, pattern, SearchOption.AllDirectories))
            Add(new SourceFile(Path.GetRelativePath(root, path).Replace('\\', '/'), File.ReadAllBytes(path)));
    }

    ContentFolder(string root, IEnumerable<SourceFile> files)
    {
        Root = root;
        foreach (var file in files)
            Add(file);
    }

    public string Root { get; }
    public IEnumerable<SourceFile> All => files.Values;

    /// <summary>
    /// A file with the same path is replaced, which With uses.
    /// </summary>
    public void Add(SourceFile file) => files[file.Path] = file;

    public SourceFile? Find(string path) => files.GetValueOrDefault(path);

    /// <summary>The files below a folder, with their paths from there.</summary>
    public IEnumerable<(string Name, SourceFile File)> In(string folder) => files.Values
        .Where(file => file.Path.StartsWith(folder + "/", StringComparison.Ordinal))
        .Select(file => (file.Path[(folder.Length + 1)..], file));

    /// <summary>The same with some texts replaced.</summary>
    public ContentFolder With(IEnumerable<Replacement> replacements)
    {
        var next = new ContentFolder(Root, files.Values);
        foreach (var change in replacements)
        {
            // Looks in the copy, so several replacements in one file build on each other in their
            // order. Unknown paths are skipped.
            if (next.Find(change.Path) is { } file)
                next.Add(new SourceFile(file.Path, Encoding.UTF8.GetBytes(file.Text.Replace(change.From, change.To, StringComparison.Ordinal))));
        }
        return next;
    }

    /// <summary>
    /// Order counts, and the line break keeps "a", "b" apart from "ab".
    /// </summary>
    public static string KeyOf(IEnumerable<string> parts) =>
        Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(string.Join('\n', parts))));
}
