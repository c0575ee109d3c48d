namespace Tools;

/// <summary>A line of "fields.txt": what some fields of a row must be.</summary>
abstract class FieldRule
{
    /// <summary>A field that may be missing.</summary>
    public bool Optional { get; set; }

    protected string[] Words { get; private set; } = [];

    public FieldRule With(SourceNode line)
    {
        Words = [.. line.Plain.Select(word => word.Value)];
        return this;
    }

    public abstract IEnumerable<string> Look(Dictionary<string, object?> row, GameContent content);

    /// <summary>The values of a field, which may lie in a nested table, "szPosition.x", or in all items of a list, "szPoint.*.y".</summary>
    protected static IEnumerable<(string Name, object? Value)> Get(Dictionary<string, object?> row, string field)
    {
        IEnumerable<(string Name, object? Value)> found = [("", row)];
        foreach (string part in field.Split('.'))
            found = found.SelectMany(place => Step(place.Name == "" ? "" : place.Name + ".", place.Value as Dictionary<string, object?>, part));
        return found;
    }

    static IEnumerable<(string Name, object? Value)> Step(string before, Dictionary<string, object?>? table, string part) =>
        part == "*" && table != null ? table.Select(item => (before + item.Key, item.Value)) : [(before + part, table?.GetValueOrDefault(part))];

    protected IEnumerable<string> Each<T>(Dictionary<string, object?> row, IEnumerable<string> fields, string kind, Func<T, string?>? look = null)
    {
        foreach (var (field, value) in fields.SelectMany(field => Get(row, field)))
        {
            if (value == null && !Optional)
                yield return $"{field} is missing";
            else if (value is not (null or T))
                yield return $"{field} is no {kind}";
            else if (value is T found && look?.Invoke(found) is { } mistake)
                yield return $"{field} {mistake}";
        }
    }
}
