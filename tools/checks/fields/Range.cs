namespace Tools;

/// <summary>A text "a,b": from a up to, but without, b, all rows are in the table that the second word names. An empty text is none.</summary>
sealed class Range : FieldRule
{
    public override IEnumerable<string> Look(Dictionary<string, object?> row, GameContent content) => Each<string>(row, Words[..1], "text", text =>
    {
        if (text == "")
            return null;
        if (text.Split(',') is not [var first, var last] || !int.TryParse(first, out int from) || !int.TryParse(last, out int to) || from >= to)
            return $"is \"{text}\", and no range of rows";
        var rows = content.Table(Words[1])?.Rows;
        var missing = Enumerable.Range(from, to - from).Where(id => rows?.ContainsKey(id) != true).ToArray();
        return missing.Length == 0 ? null : $"names rows that {Words[1]} does not have: {string.Join(", ", missing)}";
    });
}
