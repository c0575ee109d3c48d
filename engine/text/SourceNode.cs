namespace Engine;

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
