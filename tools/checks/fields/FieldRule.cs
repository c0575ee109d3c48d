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

    /// <summary>The value of a field, which may lie in a nested table: "szPosition.x".</summary>
    protected static object? Get(Dictionary<string, object?> row, string field)
    {
        object? value = row;
        foreach (string part in field.Split('.'))
            value = (value as Dictionary<string, object?>)?.GetValueOrDefault(part);
        return value;
    }

    protected IEnumerable<string> Each<T>(Dictionary<string, object?> row, IEnumerable<string> fields, string kind, Func<T, string?>? look = null)
    {
        foreach (string field in fields)
        {
            object? value = Get(row, field);
            if (value == null && !Optional)
                yield return $"{field} is missing";
            else if (value is not (null or T))
                yield return $"{field} is no {kind}";
            else if (value is T found && look?.Invoke(found) is { } mistake)
                yield return $"{field} {mistake}";
        }
    }
}
