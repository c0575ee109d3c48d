namespace Engine;

/// <summary>
/// Reads a <c>.material</c> file: a shader and values for its properties.
/// <code>
/// material shader=Model/Diffuse queue=2000
///   texture _MainTex trim scale=1,1 offset=0,0
///   colour _Color #ffe0c0
/// </code>
/// </summary>
static class MaterialText
{
    /// <param name="Texture">Leads to the picture when there is one.</param>
    readonly record struct Property(SourceNode Line, PropertyValue Value, ValueMaker? Texture)
    {
        public string Name => Line.Plain[0].Value;
    }

    public static Func<EngineObject?> Read(AssetFile file)
    {
        var values = file.Values();
        var roots = SourceText.Read(file.Text, values);
        if (roots.Count != 1 || roots[0].Kind != "material" || roots[0].Take("shader") is not { } name)
        {
            values.Report(1, "a material file has one line \"material shader=NAME\", and its values below");
            return static () => null;
        }
        var shader = values.Read(typeof(Shader), name);
        int? queue = roots[0].Take("queue") is { } number ? values.Whole(number) : null;
        values.ReportRest(roots[0]);
        var properties = roots[0].Children.Select(line => Read(line, values)).OfType<Property>().ToList();
        return () =>
        {
            var links = new ContentLinks(file.Bundle);
            var material = new Material((Shader?)shader(links));
            if (queue != null)
                material.Queue = queue.Value;
            foreach (var property in properties)
            {
                if (material.Shader?.Has(property.Name) == false)
                    values.Report(property.Line.Line, $"the shader \"{material.Shader.Name}\" has no property \"{property.Name}\"");
                material.Values.Set(property.Value with { Texture = (Texture?)property.Texture?.Invoke(links) });
            }
            return material;
        };
    }

    static Property? Read(SourceNode line, ContentValues values)
    {
        if (PropertyText.Read(line, values) is not { } value)
            return null;
        bool hasPicture = value.Kind == PropertyKind.Texture && line.Plain.Count > 1;
        return new Property(line, value, hasPicture ? values.Read(typeof(Texture), line.Plain[1]) : null);
    }
}
