using System.Text;

namespace Engine;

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
