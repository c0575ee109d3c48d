namespace Tools;

/// <summary>
/// Makes objects from lines of a description: the first word names a subclass of <typeparamref name="T"/>, in lower case with
/// hyphens, and the pairs set its public properties.
/// </summary>
static class Described<T> where T : class
{
    static readonly Dictionary<string, Type> Kinds = typeof(T).Assembly.GetTypes()
        .Where(type => !type.IsAbstract && typeof(T).IsAssignableFrom(type)).ToDictionary(type => NameOf(type.Name));

    /// <summary>Nothing, and a mistake, for a word that names no class. What stands below the line is the caller's.</summary>
    public static T? Read(SourceNode line, ContentValues values)
    {
        if (!Kinds.TryGetValue(line.Kind, out var type))
        {
            values.Report(line.Line, $"\"{line.Kind}\" is none of: {string.Join(", ", Kinds.Keys.Order(StringComparer.Ordinal))}");
            return null;
        }
        var made = (T)Activator.CreateInstance(type)!;
        var settings = new SourceNode(line.Line, line.Indent, [new SourceWord("", line.Kind, line.Line), .. line.Plain, .. line.Pairs]);
        ContentFields.Read(type, settings, values).Apply(made, new ContentLinks(null));
        return made;
    }

    static string NameOf(string className) =>
        string.Concat(className.Select((c, i) => char.IsUpper(c) ? (i > 0 ? "-" : "") + char.ToLowerInvariant(c) : $"{c}"));
}
