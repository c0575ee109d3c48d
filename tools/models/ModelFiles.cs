namespace Tools;

/// <summary>Makes the files of a model from its description: a <see cref="ModelKind"/>, and a <see cref="ModelPart"/> on each line below.</summary>
static class ModelFiles
{
    /// <summary>Lines of the object template itself, for lights, smoke and the like.</summary>
    static readonly HashSet<string> TemplateLines = ["object", "component", "use"];

    /// <param name="name">Of the files in their bundle, without ending.</param>
    /// <param name="land">The ground of the scene that the model belongs to.</param>
    public static List<(string Name, byte[] Bytes)> Make(string name, string text, ContentValues values, Land? land = null)
    {
        var own = new List<SourceNode>();
        if (Read(text, values, own) is not { } kind)
            return [];
        kind.Land = land;
        var mesh = kind.BuildMesh();
        string[] lines = text.Split('\n');
        var template = new TemplateText(name, into => own.ForEach(node => Copy(node, lines, into)));
        kind.WriteTemplate(template, mesh);
        var files = new List<(string, byte[])> { (name + ".object", template.ToBytes()) };
        if (mesh != null)
            files.Add((name + ".glb", kind.WriteMesh(name, mesh)));
        files.AddRange(kind.OwnFiles(name));
        return files;
    }

    /// <param name="own">Gets the lines that go into the template as they are.</param>
    public static ModelKind? Read(string text, ContentValues values, List<SourceNode> own)
    {
        var roots = SourceText.Read(text, values);
        if (roots.Count != 1)
        {
            values.Report(1, "a model has one first line, and all else indented below");
            return null;
        }
        var kind = Described<ModelKind>.Read(roots[0], values);
        foreach (var line in roots[0].Children)
        {
            if (TemplateLines.Contains(line.Kind))
                own.Add(line);
            else
                kind?.ReadLine(line, values);
        }
        return kind;
    }

    static void Copy(SourceNode node, string[] lines, TemplateText into) =>
        into.Line(lines[node.Line - 1].Trim(), () => node.Children.ForEach(child => Copy(child, lines, into)));
}
