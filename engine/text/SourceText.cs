using System.Globalization;
using System.Text;

namespace Engine;

// All text of the content has this form: lines with words and "key=value", and lines below them.

/// <summary>
/// The form that all content files share: a line is a kind, plain words and <c>key=value</c> pairs;
/// indented lines belong to the one above; a # with a blank behind it starts a comment.
/// </summary>
public static class SourceText
{
    public static List<SourceNode> Read(string text, SourceValues values)
    {
        var roots = new List<SourceNode>();
        var open = new Stack<SourceNode>();
        int number = 0;
        foreach (var line in text.EnumerateLines())
        {
            number++;
            var content = line.TrimStart(' ');
            if (content.Contains('\t'))
                values.Report(number, "use blanks, not tabs");
            var words = ReadWords(content.Trim().ToString(), number, values);
            if (words.Count == 0)
                continue;
            if (words[0].Key != "")
            {
                values.Report(number, "a line starts with a kind, such as image or object");
                continue;
            }
            var node = new SourceNode(number, line.Length - content.Length, words);
            while (open.Count > 0 && open.Peek().Indent >= node.Indent)
                open.Pop();
            (open.Count > 0 ? open.Peek().Children : roots).Add(node);
            open.Push(node);
        }
        return roots;
    }

    static List<SourceWord> ReadWords(string line, int number, SourceValues values)
    {
        var words = new List<SourceWord>();
        int at = 0;
        while (at < line.Length)
        {
            if (line[at] == ' ')
            {
                at++;
                continue;
            }
            if (line[at] == '#' && (at + 1 == line.Length || line[at + 1] == ' '))
                break;
            int start = at;
            while (at < line.Length && line[at] is not (' ' or '=' or '"'))
                at++;
            string key = "";
            if (at < line.Length && line[at] == '=')
                (key, start) = (line[start..at++], at);
            if (at < line.Length && line[at] == '"')
            {
                words.Add(new SourceWord(key, ReadQuoted(line, ref at, number, values), number));
                continue;
            }
            while (at < line.Length && line[at] != ' ')
                at++;
            words.Add(new SourceWord(key, line[start..at], number));
        }
        return words;
    }

    static string ReadQuoted(string line, ref int at, int number, SourceValues values)
    {
        var text = new StringBuilder();
        for (at++; at < line.Length && line[at] != '"'; at++)
        {
            if (line[at] != '\\' || at + 1 == line.Length)
                text.Append(line[at]);
            else
                text.Append(line[++at] == 'n' ? '\n' : line[at]);
        }
        if (at == line.Length)
            values.Report(number, "a quote is not closed");
        at = Math.Min(at + 1, line.Length);
        return text.ToString();
    }
}

/// <summary>A line of a content file with the lines indented below it.</summary>
public sealed class SourceNode(int line, int indent, List<SourceWord> words)
{
    public int Line { get; } = line;
    public int Indent { get; } = indent;

    /// <summary>What the line is about: its first word.</summary>
    public string Kind { get; } = words[0].Value;

    /// <summary>The words behind the first that are no pairs, such as name and place.</summary>
    public List<SourceWord> Plain { get; } = [.. words.Skip(1).Where(word => word.Key == "")];

    public List<SourceWord> Pairs { get; } = [.. words.Where(word => word.Key != "")];
    public List<SourceNode> Children { get; } = [];

    /// <summary>Takes a pair out, so that what is left over can be reported.</summary>
    public SourceWord? Take(string key)
    {
        int index = Pairs.FindIndex(pair => pair.Key == key);
        if (index < 0)
            return null;
        var pair = Pairs[index];
        Pairs.RemoveAt(index);
        return pair;
    }
}

/// <summary>A word of a source line, or a <c>key=value</c> pair.</summary>
public readonly record struct SourceWord(string Key, string Value, int Line);

/// <summary>Something wrong in a content file, in words for whoever wrote the file.</summary>
public sealed record SourceMistake(string File, int Line, string Text)
{
    public override string ToString() => $"{File}:{Line}: {Text}";
}

/// <summary>Turns words into values. Where one makes no sense it reports the line and goes on, so that all mistakes are found at once.</summary>
public class SourceValues(string file, List<SourceMistake> mistakes)
{
    public string File { get; } = file;

    /// <summary>How many have been reported so far.</summary>
    public int Mistakes => mistakes.Count;

    public void Report(int line, string text) => mistakes.Add(new SourceMistake(File, line, text));

    public float Number(SourceWord word)
    {
        if (float.TryParse(word.Value, NumberStyles.Float, CultureInfo.InvariantCulture, out float number))
            return number;
        Report(word.Line, $"\"{word.Value}\" is no number");
        return 0;
    }

    public int Whole(SourceWord word)
    {
        if (int.TryParse(word.Value, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number))
            return number;
        Report(word.Line, $"\"{word.Value}\" is no whole number");
        return 0;
    }

    /// <param name="count">How many must stand there, separated by commas.</param>
    public float[] Numbers(SourceWord word, int count)
    {
        var parts = word.Value.Split(',');
        if (parts.Length != count)
            Report(word.Line, $"{word.Key} takes {count} numbers, not {parts.Length}");
        var numbers = parts.Select(part => Number(word with { Value = part })).ToArray();
        Array.Resize(ref numbers, count);
        return numbers;
    }

    public Vector2 Pair(SourceWord word)
    {
        var numbers = Numbers(word, 2);
        return new Vector2(numbers[0], numbers[1]);
    }

    public Vector3 Triple(SourceWord word)
    {
        var numbers = Numbers(word, 3);
        return new Vector3(numbers[0], numbers[1], numbers[2]);
    }

    public bool Switch(SourceWord word)
    {
        if (word.Value is not ("yes" or "no"))
            Report(word.Line, $"{word.Key} is yes or no, not \"{word.Value}\"");
        return word.Value == "yes";
    }

    /// <summary>A name of an enumeration, written in lower case with hyphens: <c>quad-out</c>.</summary>
    public T Choice<T>(SourceWord word) where T : struct, Enum
    {
        if (Enum.TryParse(word.Value.Replace("-", ""), ignoreCase: true, out T choice) && Enum.IsDefined(choice))
            return choice;
        Report(word.Line, $"\"{word.Value}\" is none of: {string.Join(", ", Enum.GetNames<T>()).ToLowerInvariant()}");
        return default;
    }

    public void ReportRest(SourceNode node)
    {
        foreach (var pair in node.Pairs)
            Report(pair.Line, $"{node.Kind} has no setting \"{pair.Key}\"");
    }
}
