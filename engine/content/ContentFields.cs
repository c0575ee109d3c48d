namespace Engine;

/// <summary>
/// What a line of content sets on an object of a class. It is read on any thread, mistakes and all, and applied on the
/// main thread as often as the asset is made. Indented lines set fields too: a list of records has a line for each.
/// </summary>
public sealed class ContentFields
{
    readonly List<(ContentMember Member, ValueMaker Value)> settings = [];
    readonly string place;

    ContentFields(string place) => this.place = place;

    public static ContentFields Read(Type type, SourceNode node, ContentValues values)
    {
        var fields = new ContentFields($"{values.File}:{node.Line}");
        foreach (var pair in node.Pairs)
        {
            if (fields.Find(type, pair.Key, pair.Line, values) is not { } member)
                continue;
            if (member.IsLayers)
            {
                int mask = values.ReadLayers(pair);
                fields.settings.Add((member, _ => mask));
            }
            else
            {
                fields.settings.Add((member, values.Read(member.Type, pair)));
            }
        }
        foreach (var lines in node.Children.GroupBy(child => child.Kind))
        {
            if (fields.Find(type, lines.Key, lines.First().Line, values) is { } member)
                fields.settings.Add((member, ReadLines(member.Type, [.. lines], values)));
        }
        return fields;
    }

    public void Apply(object target, ContentLinks links)
    {
        foreach (var (member, value) in settings)
        {
            try
            {
                member.Set(target, value(links));
            }
            catch (Exception error)
            {
                EngineLog.Failure($"{place}: {member.Name} could not be set", error, target);
            }
        }
    }

    ContentMember? Find(Type type, string name, int line, ContentValues values)
    {
        var member = ContentMember.Find(type, name);
        if (member == null)
            values.Report(line, $"{ContentTypes.NameOf(type)} has no setting \"{name}\"");
        return member;
    }

    static ValueMaker ReadLines(Type type, List<SourceNode> lines, ContentValues values)
    {
        var element = ContentValues.ElementOf(type);
        if (element != null)
            return ContentValues.ListOf(type, element, [.. lines.SelectMany(line => ReadItems(element, line, values))]);
        if (lines.Count > 1)
            values.Report(lines[1].Line, $"{lines[0].Kind} takes one line");
        return ReadItems(type, lines[0], values).FirstOrDefault(_ => null);
    }

    /// <summary>Plain words are values; a line without any is a record with fields of its own.</summary>
    static IEnumerable<ValueMaker> ReadItems(Type type, SourceNode line, ContentValues values)
    {
        if (line.Plain.Count > 0)
            return line.Plain.Select(word => values.Read(type, word with { Key = line.Kind })).ToArray();
        if (type.IsAbstract || type.IsAssignableTo(typeof(EngineObject)) || type == typeof(string) || type.IsPrimitive)
        {
            values.Report(line.Line, $"{line.Kind} needs a value");
            return [];
        }
        var fields = Read(type, line, values);
        return [links =>
        {
            object record = Activator.CreateInstance(type)!;
            fields.Apply(record, links);
            return record;
        }];
    }
}
