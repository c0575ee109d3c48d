namespace Engine;

/// <summary>
/// Reads a <c>.material</c> file: a shader and values for its properties.
/// <code>
/// material shader=Model/Diffuse queue=2000
///   texture _MainTex trim scale=1,1 offset=0,0
///   colour _Color #ffe0c0
/// </code>
/// </summary>
public static class MaterialText
{
    /// <param name="findShader">By its full name.</param>
    /// <param name="findTexture">By its name as an asset.</param>
    public static Material? Read(string text, string file, List<SourceMistake> mistakes,
        Func<string, Shader?> findShader, Func<string, Texture?> findTexture)
    {
        var values = new SourceValues(file, mistakes);
        var roots = SourceText.Read(text, values);
        if (roots.Count != 1 || roots[0].Kind != "material" || roots[0].Take("shader") is not { } name)
        {
            values.Report(1, "a material file has one line \"material shader=NAME\", and its values below");
            return null;
        }
        var shader = findShader(name.Value);
        if (shader == null)
            values.Report(name.Line, $"there is no shader \"{name.Value}\"");
        var material = new Material(shader) { Name = Path.GetFileNameWithoutExtension(file) };
        if (roots[0].Take("queue") is { } queue)
            material.Queue = values.Whole(queue);
        values.ReportRest(roots[0]);
        foreach (var line in roots[0].Children)
        {
            if (PropertyText.Read(line, values, findTexture) is not { } value)
                continue;
            if (shader?.Has(line.Plain[0].Value) == false)
                values.Report(line.Line, $"the shader \"{shader.Name}\" has no property \"{line.Plain[0].Value}\"");
            material.Values.Set(value);
        }
        return material;
    }
}
