namespace Tools;

/// <summary>The id of a row in the table that the last word names; 0 is none.</summary>
sealed class Row : FieldRule
{
    public override IEnumerable<string> Look(Dictionary<string, object?> row, GameContent content) =>
        Each<double>(row, Words[..^1], "number", id => id == 0 || content.Table(Words[^1])?.Rows.ContainsKey((int)id) == true
            ? null : $"is {id}, and {Words[^1]} has no such row");
}
