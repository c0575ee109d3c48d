using System.Text;
using System.Text.RegularExpressions;

namespace Tools;

/// <summary>What the source code says of its classes and their members, by "Class" and "Class.Member".</summary>
sealed class Summaries
{
    const string Attributes = @"^\s*(?:\[.*?\]\s*)*";

    static readonly Regex Type = new(Attributes + @"(?:\w+ )*(?:class|struct|enum|interface|record) (\w+)");
    static readonly Regex Member = new(Attributes + @"(?:\w+ )*?[\w.<>,?\[\]() ]+? (\w+)(?:<\w+>)?\s*(?:[({;,=]|$)");
    static readonly Regex Said = new(@"<(?:summary|param name=""(\w+)"")>(.*?)</(?:summary|param)>");
    static readonly Regex Further = new(@", (\w+)(?=;|,| = )");

    readonly Dictionary<string, string> texts = [];

    /// <param name="folders">Of source code.</param>
    public Summaries(params IEnumerable<string> folders)
    {
        foreach (string file in folders.Where(Directory.Exists).SelectMany(folder => Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories))
                     .OrderBy(file => file.Length)) // a class's first file speaks for all of it
            Read(File.ReadLines(file));
    }

    /// <summary>An empty text when nothing is said.</summary>
    public string Of(string name) => texts.GetValueOrDefault(name, "");

    void Read(IEnumerable<string> lines)
    {
        string owner = "";
        var said = new StringBuilder();
        foreach (string line in lines)
        {
            string text = line.Trim();
            if (text.StartsWith("///", StringComparison.Ordinal))
            {
                said.Append(text.AsSpan(3));
                continue;
            }
            if (text == "" || text.StartsWith('[') && text.EndsWith(']'))
                continue; // marks stand between the summary and what it is about
            string name = !line.StartsWith(' ') && Type.Match(line) is { Success: true } type
                ? owner = type.Groups[1].Value : $"{owner}.{Member.Match(line).Groups[1].Value}";
            if (Clean(said.ToString(), name.Contains('.', StringComparison.Ordinal)) is { Length: > 0 } summary)
            {
                texts.TryAdd(name, summary);
                foreach (Match field in Further.Matches(line.Contains("=>", StringComparison.Ordinal) ? "" : line))
                    texts.TryAdd($"{owner}.{field.Groups[1].Value}", summary); // fields on one line share what is said
            }
            said.Clear();
        }
    }

    /// <summary>The summary, and for a member what is said of single parameters.</summary>
    static string Clean(string comment, bool isMember)
    {
        string summary = string.Join(" ", Said.Matches(comment).Take(isMember ? int.MaxValue : 1).Select(part =>
            part.Groups[1].Value is { Length: > 0 } parameter ? $"{parameter}: {part.Groups[2].Value.Trim()}" : part.Groups[2].Value));
        summary = Regex.Replace(summary, @"<\w+ \w+=""(?:\w+\.)*(\w+)[^>]*>", "$1");
        return Regex.Replace(Regex.Replace(summary, "<[^>]*>", ""), @"\s+", " ").Replace("&lt;", "<").Replace("&gt;", ">").Replace("&amp;", "&").Trim();
    }
}
