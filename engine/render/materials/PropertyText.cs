namespace Engine;

/// <summary>A line of a shader or material file: <c>number NAME 0.5</c>, <c>colour NAME #rrggbb</c>, <c>vector NAME 1,0,0,0</c>, <c>texture NAME PICTURE</c>.</summary>
static class PropertyText
{
    /// <summary>All but the picture of a texture, which only materials name.</summary>
    public static PropertyValue? Read(SourceNode line, SourceValues values)
    {
        if (line.Plain.Count == 0)
        {
            values.Report(line.Line, $"{line.Kind} needs the name of a property");
            return null;
        }
        int property = PropertyNames.Of(line.Plain[0].Value);
        var given = line.Plain.Count > 1 ? line.Plain[1] : default;
        PropertyValue? value = line.Kind switch
        {
            "number" => new(property, PropertyKind.Number, new Vector4(given.Value == null ? 0 : values.Number(given))),
            "colour" => new(property, PropertyKind.Colour, ReadColour(given, values)),
            "vector" => new(property, PropertyKind.Vector, given.Value == null ? default : new Vector4(values.Numbers(given, 4))),
            "texture" => ReadTexture(line, property, values),
            _ => null,
        };
        if (value == null)
            values.Report(line.Line, $"\"{line.Kind}\" is none of: number, colour, vector, texture");
        values.ReportRest(line);
        return value;
    }

    static Vector4 ReadColour(SourceWord word, SourceValues values)
    {
        if (word.Value == null)
            return Vector4.One;
        if (!Colour32.TryParse(word.Value, out var colour))
            values.Report(word.Line, $"\"{word.Value}\" is no colour: write #rrggbb or #rrggbbaa");
        return colour.ToVector();
    }

    static PropertyValue ReadTexture(SourceNode line, int property, SourceValues values)
    {
        var place = PropertyValue.WholeTexture;
        if (line.Take("scale") is { } scale && values.Pair(scale) is var size)
            (place.X, place.Y) = (size.X, size.Y);
        if (line.Take("offset") is { } offset && values.Pair(offset) is var start)
            (place.Z, place.W) = (start.X, start.Y);
        return new PropertyValue(property, PropertyKind.Texture, place);
    }
}
