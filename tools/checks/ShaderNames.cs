namespace Tools;

/// <summary>Shaders are named like their files, and materials set only what their shader has.</summary>
sealed class ShaderNames : Check
{
    const string Ending = ".shader";

    public override void Run(GameContent content, List<SourceMistake> found)
    {
        var shaders = new Dictionary<string, Shader>();
        foreach (var (name, file) in content.Sources.In("shaders").Where(source => source.Name.EndsWith(Ending, StringComparison.Ordinal)))
        {
            if (ShaderText.Read(file.Text, file.Path, []) is not { } shader)
                continue;
            shaders[name[..^Ending.Length]] = shader;
            if (shader.Name != name[..^Ending.Length])
                found.Add(new SourceMistake(content.PathOf(file), 1, $"the shader calls itself \"{shader.Name}\", unlike its file"));
        }
        foreach (var file in content.Sources.All.Where(file => file.Path.EndsWith(".material", StringComparison.Ordinal)))
        {
            foreach (var material in SourceText.Read(file.Text, new SourceValues(file.Path, [])))
            {
                if (!shaders.TryGetValue(material.Take("shader")?.Value ?? "", out var shader))
                    continue;
                found.AddRange(from line in material.Children
                               where line.Plain.Count > 0 && !shader.Has(line.Plain[0].Value)
                               select new SourceMistake(content.PathOf(file), line.Line, $"the shader \"{shader.Name}\" has no property \"{line.Plain[0].Value}\""));
            }
        }
    }
}
