namespace Tools;

/// <summary>Two ids: from the first up to, but without, the second, all rows are in the table that the last word names.</summary>
sealed class Between : FieldRule
{
    public override IEnumerable<string> Look(Dictionary<string, object?> row, GameContent content)
    {
        if (row.GetValueOrDefault(Words[0]) is not double from || row.GetValueOrDefault(Words[1]) is not double to)
            return Each<double>(row, Words[..2], "number");
        if (from == 0 && to == 0)
            return [];
        if (from >= to)
            return [$"there is nothing from {Words[0]} to {Words[1]}"];
        var ids = content.Table(Words[2])?.Rows.Keys.ToHashSet() ?? [];
        return Enumerable.Range((int)from, (int)(to - from)).Where(id => !ids.Contains(id)).Select(id => $"{Words[2]} has no row {id}");
    }
}
