namespace Tools;

/// <summary>Scenery: stands in scenes and does nothing.</summary>
sealed class Prop : ModelKind
{
    /// <summary>Closed to whoever walks: the radius of what is in the way.</summary>
    public float Obstacle { get; set; }

    /// <summary>The same as a box of this size.</summary>
    public Vector3 Block { get; set; }

    public bool Shadow { get; set; } = true;

    /// <summary>Lies on the ground of its scene, up and down with it, as roads do.</summary>
    public bool Drape { get; set; }

    /// <summary>The layer of the object.</summary>
    public string Layer { get; set; } = "Default";

    /// <summary>People can stand on it.</summary>
    public bool Solid { get; set; }

    public override MeshBuilder? BuildMesh()
    {
        var mesh = base.BuildMesh();
        for (int i = 0; Drape && mesh != null && Land != null && i < mesh.Vertices.Count; i++)
        {
            var vertex = mesh.Vertices[i];
            float height = Land.HeightAt(-vertex.Position.X, vertex.Position.Z);
            mesh.Vertices[i] = vertex with { Position = vertex.Position + new Vector3(0, height, 0) };
        }
        return mesh;
    }

    public override void WriteTemplate(TemplateText text, MeshBuilder? mesh) => text.Line($"object {text.Name} layer={Layer}", () =>
    {
        if (mesh != null)
            text.Line($"component MeshView mesh={text.Asset} materials={Materials(mesh)} castsShadow={(Shadow ? "yes" : "no")}");
        if (Solid)
            text.Line($"component MeshShape mesh={text.Asset}");
        if (Obstacle > 0)
            text.Line($"component CapsuleShape radius={Obstacle} height={HeightOf(mesh)} centre=0,{HeightOf(mesh) / 2},0");
        if (Block != default)
            text.Line($"component BoxShape size={Block.X},{Block.Y},{Block.Z} centre=0,{Block.Y / 2},0");
        text.OwnLines();
    });
}
