using System.Text;
using System.Text.RegularExpressions;

namespace Tools;

/// <summary>What the source code says of its classes and their members, by "Class" and "Class.Member"; of functions in Lua, by "Name()".</summary>
sealed class Summaries
{
    const string Attributes = @"^\s*(?:\[.*?\]\s*)*";

    static readonly Regex Type = new(Attributes + @"(?:\w+ )*(?:class|struct|enum|interface|record) (\w+)");
    static readonly Regex Member = new(Attributes + @"(?:\w+ )*?[\w.,?\[\]() ]+? (\w+)\s*(?:[({;,=]|$)");
    static readonly Regex Function = new(@"^function ([\w.]+)");
    static readonly Regex Said = new(@"<(?:summary|param name=""(\w+)"")>(.*?)</(?:summary|param)>");
    static readonly Regex Arguments = new(@"(?<=\w)<(?:[^<>()]|<[^<>()]*>)*>");
    static readonly Regex Further = new(@", (\w+)(?=;|,| = )");

    /// <summary>What is said of each name: the summary under an empty key, and of each parameter under its own.</summary>
    readonly Dictionary<string, Dictionary<string, string>> texts = [];

    /// <param name="folders">Of source code.</param>
    public Summaries(params IEnumerable<string> folders)
    {
        foreach (string folder in folders.Where(Directory.Exists))
        {
            foreach (string file in Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories).OrderBy(file => file.Length))
                Read(File.ReadLines(file)); // a class's first file speaks for all of it
            foreach (string file in Directory.EnumerateFiles(folder, "*.lua", SearchOption.AllDirectories))
                ReadScript(File.ReadLines(file));
        }
    }

    /// <summary>An empty text when nothing is said.</summary>
    public string Of(string name) => string.Join(" ", texts.GetValueOrDefault(name, []).OrderBy(part => part.Key != "")
        .Select(part => part.Key == "" ? part.Value : $"{part.Key}: {part.Value}"));

    void Read(IEnumerable<string> lines)
    {
        string owner = "";
        var said = new StringBuilder();
        foreach (string read in lines)
        {
            string text = read.Trim();
            if (text.StartsWith("///", StringComparison.Ordinal))
            {
                said.Append(text.AsSpan(3));
                continue;
            }
            if (text == "" || text.StartsWith('[') && text.EndsWith(']'))
                continue; // marks stand between the summary and what it is about
            string line = Arguments.Replace(read, ""); // the commas in a type's arguments part no names
            string name = !line.StartsWith(' ') && Type.Match(line) is { Success: true } type
                ? owner = type.Groups[1].Value : $"{owner}.{Member.Match(line).Groups[1].Value}";
            Add(name, said.ToString());
            foreach (Match field in Further.Matches(line.Contains("=>", StringComparison.Ordinal) ? "" : line))
                Add($"{owner}.{field.Groups[1].Value}", said.ToString()); // fields on one line share what is said
            said.Clear();
        }
    }

    /// <summary>In Lua, the comment above a function speaks for it.</summary>
    void ReadScript(IEnumerable<string> lines)
    {
        var said = new List<string>();
        foreach (string line in lines)
        {
            if (line.StartsWith("-- ", StringComparison.Ordinal))
            {
                said.Add(line[3..]);
                continue;
            }
            if (said.Count > 0 && Function.Match(line) is { Success: true } function)
                texts.TryAdd(function.Groups[1].Value + "()", new() { [""] = string.Join(" ", said) });
            said.Clear();
        }
    }

    /// <summary>What the first form of a method says counts for all of them.</summary>
    void Add(string name, string comment)
    {
        foreach (Match part in Said.Matches(comment))
        {
            if (!texts.TryGetValue(name, out var known))
                texts[name] = known = [];
            known.TryAdd(part.Groups[1].Value, Clean(part.Groups[2].Value));
        }
    }

    static string Clean(string comment)
    {
        string text = Regex.Replace(comment, @"<\w+ \w+=""(?:\w+\.)*(\w+)[^>]*>", "$1");
        return Regex.Replace(Regex.Replace(text, "<[^>]*>", ""), @"\s+", " ").Replace("&lt;", "<").Replace("&gt;", ">").Replace("&amp;", "&").Trim();
    }
}
