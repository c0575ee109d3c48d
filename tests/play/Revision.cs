using System.Security.Cryptography;
using System.Text;
using Client;
using Practice;

namespace Tests;

/// <summary>What an update server has: the packaged content with some files added, changed or dropped.</summary>
public sealed class Revision : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("update-").FullName;
    readonly SortedDictionary<string, string> lines = new(StringComparer.Ordinal);

    public Revision()
    {
        foreach (string line in File.ReadLines(PlayedGame.Packaged + "/AssetBundles/files.txt").Where(line => line != ""))
            lines[line.Split('|')[0]] = line;
        Server = new UpdateService(folder);
    }

    public UpdateService Server { get; }

    /// <summary>The files that the client asked for, without the lists.</summary>
    public string[] Fetched => [.. Server.Requests.Select(path => path[UpdateService.ContentPath.Length..]).Where(name => !name.EndsWith(".txt") || name == "allDepends.txt")];

    string Content => $"{folder}/{UpdateService.ContentPath}";

    public void Put(string name, string text)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        Directory.CreateDirectory(Path.GetDirectoryName(Content + name)!);
        File.WriteAllBytes(Content + name, bytes);
        Add($"{name}|{Convert.ToHexStringLower(MD5.HashData(bytes))}|{bytes.Length}");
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

    /// <summary>The files in the client's cache that are not as the list says.</summary>
    public string[] FindFaults(string home) =>
    [
        .. lines.Values.Select(line => line.Split('|')).Where(line => File.Exists(CacheOf(home) + line[0]) || File.Exists(Content + line[0]))
            .Where(line => !File.Exists(CacheOf(home) + line[0])
                || Convert.ToHexStringLower(MD5.HashData(File.ReadAllBytes(CacheOf(home) + line[0]))) != line[1])
            .Select(line => line[0]),
    ];

    public static string CacheOf(string home) => $"{home}/phone/vrek/AssetBundles/";

    /// <summary>A phone that asks this server.</summary>
    public PlayedGame Play(string? home = null) => new(home, options =>
    {
        options.Engine.IsPhone = true;
        options.UpdateServer = Server.Address;
    });

    public void Dispose()
    {
        Server.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
