using System.Security.Cryptography;
using System.Text;

namespace Tools;

/// <summary>A folder of finished files. A file is written only when its bytes differ from what is there.</summary>
sealed class OutputFolder(string path)
{
    int changes;

    /// <summary>How many files were written or deleted.</summary>
    public int Changes => changes;

    public string PathOf(string name) => Path.Combine(path, name);

    public bool Has(string name, long size) => new FileInfo(PathOf(name)) is { Exists: true } file && file.Length == size;

    public void Write(string name, IEnumerable<string> lines) => Write(name, Encoding.UTF8.GetBytes(string.Concat(lines.Select(line => line + "\n"))));

    public void Write(string name, byte[] bytes)
    {
        if (Has(name, bytes.Length) && File.ReadAllBytes(PathOf(name)).AsSpan().SequenceEqual(bytes))
            return;
        Directory.CreateDirectory(path);
        Files.Replace(PathOf(name), bytes);
        Interlocked.Increment(ref changes);
    }

    /// <summary>Deletes what is left of sources that are gone.</summary>
    public void Keep(IEnumerable<string> names)
    {
        var wanted = names.ToHashSet();
        foreach (string file in Directory.EnumerateFiles(path).Where(file => !wanted.Contains(Path.GetFileName(file))))
        {
            File.Delete(file);
            changes++;
        }
    }

    public IEnumerable<string> ReadLines(string name) => File.Exists(PathOf(name)) ? File.ReadAllLines(PathOf(name)) : [];

    /// <summary>The line of the list by which clients find out what has changed.</summary>
    public string Describe(string name)
    {
        byte[] bytes = File.ReadAllBytes(PathOf(name));
        return Describe(name, Convert.ToHexStringLower(MD5.HashData(bytes)), bytes.Length);
    }

    public static string Describe(string name, string hash, long size) => $"{name}|{hash}|{size}";
}
