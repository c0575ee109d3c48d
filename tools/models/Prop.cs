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

    /// <summary>Turns round all the time: degrees a second.</summary>
    public float Spin { get; set; }

    public override MeshBuilder? BuildMesh()
    {
        var mesh = base.BuildMesh();
        if (Spin != 0)
            mesh?.Skin.AddRange(mesh.Vertices.Select(_ => new Influence(default, Vector4.UnitX)));
        for (int i = 0; Drape && mesh != null && Land != null && i < mesh.Vertices.Count; i++)
        {
            var vertex = mesh.Vertices[i];
            float height = Land.HeightAt(-vertex.Position.X, vertex.Position.Z);
            mesh.Vertices[i] = vertex with { Position = vertex.Position + new Vector3(0, height, 0) };
        }
        return mesh;
    }

    public override byte[] WriteMesh(string name, MeshBuilder mesh) => Spin == 0 ? base.WriteMesh(name, mesh) : GlbWriter.Write(name, mesh, new Anatomy(
        [new Bone("middle", -1, Vector3.Zero)],
        [new Movement("spin", 360 / MathF.Abs(Spin), time => new Posture([new(Vector3.Zero, Quaternion.CreateFromAxisAngle(Vector3.UnitY, -Spin * time * MathF.PI / 180))]), [])]));

    /// <summary>The game takes what people walk round for a building, so that none is put on top of it, unless it is something else.</summary>
    public string Tag { get => field ?? (Obstacle > 0 || Block != default ? "BuildUnit" : ""); set; }

    public override void WriteTemplate(TemplateText text, MeshBuilder? mesh) => text.Line($"object {text.Name} layer={Layer}{(Tag == "" ? "" : " tag=" + Tag)}", () =>
    {
        if (mesh != null)
            text.Line($"component {(Spin == 0 ? "MeshView" : "SkinnedView")} mesh={text.Asset} materials={Materials(mesh)} castsShadow={(Shadow ? "yes" : "no")}");
        if (Spin != 0)
            text.Line("component Animator controller=spin");
        if (Solid)
            text.Line($"component MeshShape mesh={text.Asset}");
        if (Obstacle > 0)
            text.Line($"component CapsuleShape radius={Obstacle} height={HeightOf(mesh)} centre=0,{HeightOf(mesh) / 2},0");
        if (Block != default)
            text.Line($"component BoxShape size={Block.X},{Block.Y},{Block.Z} centre=0,{Block.Y / 2},0");
        text.OwnLines();
    });
}
