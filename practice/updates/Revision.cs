using System.Security.Cryptography;
using System.Text;

namespace Practice;

/// <summary>A revision of the content on an update server: the packaged content with some files added, changed or dropped.</summary>
public sealed class Revision : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("update-").FullName;
    readonly SortedDictionary<string, string> lines = new(StringComparer.Ordinal);

    /// <param name="packaged">The folder of the content that comes with the program.</param>
    public Revision(string packaged)
    {
        foreach (string line in File.ReadLines(packaged + "/AssetBundles/files.txt").Where(line => line != ""))
            Add(line);
        Server = new UpdateService(folder);
    }

    public UpdateService Server { get; }

    /// <summary>The files that were asked for since the last <see cref="Publish"/>, without the lists.</summary>
    public string[] Fetched =>
        [.. Server.Requests.Select(path => path[UpdateService.ContentPath.Length..]).Where(name => name is not ("version.txt" or "files.txt"))];

    string Content => $"{folder}/{UpdateService.ContentPath}";

    public void Put(string name, string text)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        Directory.CreateDirectory(Path.GetDirectoryName(Content + name)!);
        File.WriteAllBytes(Content + name, bytes);
        Add($"{name}|{SumOf(bytes)}|{bytes.Length}");
    }

    /// <summary>A line of the list, whatever it says.</summary>
    public void Add(string line) => lines[line.Split('|')[0]] = line;

    public void Drop(string name) => lines.Remove(name);

    public void Publish(string version)
    {
        Directory.CreateDirectory(Content);
        File.WriteAllText(Content + "files.txt", string.Concat(lines.Values.Select(line => line + "\n")));
        File.WriteAllText(Content + "version.txt", $"Version={version}\n");
        Server.Requests.Clear();
    }

    /// <summary>The files in a client's cache that are not as the list says. What only came with the program is not in the cache.</summary>
    public string[] FindFaults(string home) =>
    [
        .. lines.Values.Select(line => line.Split('|')).Where(line => Path.Exists(Content + line[0]) || Path.Exists(CacheOf(home) + line[0]))
            .Where(line => !File.Exists(CacheOf(home) + line[0]) || SumOf(File.ReadAllBytes(CacheOf(home) + line[0])) != line[1])
            .Select(line => line[0]),
    ];

    /// <summary>Where the client keeps its content as a phone.</summary>
    public static string CacheOf(string home) => $"{home}/phone/vrek/AssetBundles/";

    public void Dispose()
    {
        Server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    static string SumOf(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));
}
