namespace Engine.UI;

/// <summary>Values of interface files: besides those of all content files, the colours and styles of the look.</summary>
public sealed class ValueReader(string file, Look look, List<SourceMistake> mistakes) : SourceValues(file, mistakes)
{
    /// <summary>A name of the look or #rrggbb, either with an opacity in percent: <c>ink*40</c>.</summary>
    public Colour32 Colour(SourceWord word)
    {
        var parts = word.Value.Split('*');
        if (!look.Colours.TryGetValue(parts[0], out var colour) && !Colour32.TryParse(parts[0], out colour))
            Report(word.Line, $"\"{parts[0]}\" is neither #rrggbb nor a colour of look.txt");
        return parts.Length > 1 ? colour.Faded(Number(word with { Value = parts[1] }) / 100) : colour;
    }

    /// <summary>One colour, or two for the top and the bottom.</summary>
    public (Colour32 Top, Colour32? Bottom) Colours(SourceWord word)
    {
        var parts = word.Value.Split(',');
        var top = Colour(word with { Value = parts[0] });
        return (top, parts.Length > 1 ? Colour(word with { Value = parts[1] }) : null);
    }

    /// <summary>One relation or several: <c>right,bottom</c>.</summary>
    public Relation Relations(SourceWord word) =>
        word.Value.Split(',').Aggregate(Relation.None, (all, part) => all | Choice<Relation>(word with { Value = part }));

    /// <summary>The settings of the style that a line names, as if they stood there.</summary>
    public IEnumerable<SourceWord> Style(SourceNode node)
    {
        if (node.Take("style") is not { } name)
            return [];
        if (look.Styles.TryGetValue(name.Value, out var settings))
            return settings.Select(setting => setting with { Line = node.Line });
        Report(node.Line, $"there is no style \"{name.Value}\"");
        return [];
    }
}
