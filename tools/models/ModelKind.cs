namespace Tools;

/// <summary>
/// What a description makes: its first line. It turns the pieces into a mesh and writes the object template that shows it.
/// The settings of the line are the public properties.
/// </summary>
abstract class ModelKind
{
    const string Solids = "trims", Leaves = "leaves";

    /// <summary>How dark the corners are that see little sky.</summary>
    public float Shade { get; set; } = 0.5f;

    /// <summary>Instead of the usual one, for models with a texture of their own.</summary>
    public string Material { get; set; } = "";

    /// <summary>The land of the scene that it belongs to, if any.</summary>
    internal Land? Land { get; set; }

    protected List<ModelPart> Parts { get; } = [];

    /// <summary>Reads a line below the first.</summary>
    public virtual void ReadLine(SourceNode line, ContentValues values)
    {
        if (Described<ModelPart>.Read(line, values) is { } part)
            Parts.Add(part);
    }

    /// <summary>The finished mesh, or nothing for an object without a body of its own.</summary>
    public virtual MeshBuilder? BuildMesh()
    {
        var mesh = new MeshBuilder();
        float floor = 0;
        foreach (var part in Parts)
            floor = part.Place(mesh, floor);
        if (mesh.Vertices.Count == 0)
            return null;
        if (Shade > 0)
            AmbientOcclusion.Bake(mesh, Shade);
        return mesh;
    }

    public virtual byte[] WriteMesh(string name, MeshBuilder mesh) => GlbWriter.Write(name, mesh);

    /// <summary>Pictures and materials that only this model uses.</summary>
    public virtual IEnumerable<(string Name, byte[] Bytes)> OwnFiles(string name) => [];

    public abstract void WriteTemplate(TemplateText text, MeshBuilder? mesh);

    protected string Materials(MeshBuilder mesh) => Material != "" ? Material : (mesh.Indices.Count > 0, mesh.Leaves.Count > 0) switch
    {
        (true, true) => $"{Solids},{Leaves}",
        (true, false) => Solids,
        _ => Leaves,
    };

    protected static float HeightOf(MeshBuilder? mesh) => mesh?.Vertices.Max(vertex => vertex.Position.Y) ?? 0;
}
