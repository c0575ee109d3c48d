namespace Client;

/// <summary>A line of "files.txt": name, MD5 and size of a content file. Missing fields are empty.</summary>
readonly record struct ContentLine(string Name, string Md5, string Size, int FieldCount)
{
    public static ContentLine Read(string line)
    {
        string[] fields = line.Split('|');
        return new ContentLine(fields[0].Trim(), fields.ElementAtOrDefault(1)?.Trim() ?? "", fields.ElementAtOrDefault(2)?.Trim() ?? "",
            fields.Length);
    }

    /// <summary>The lines that name a file with its MD5; of equal names the first.</summary>
    public static Dictionary<string, ContentLine> ReadAll(string list)
    {
        var lines = new Dictionary<string, ContentLine>();
        foreach (string line in list.Split('\n'))
        {
            if (Read(line) is { FieldCount: >= 2, Name: not "" } entry)
                lines.TryAdd(entry.Name, entry);
        }
        return lines;
    }
}
