namespace Tools;

/// <summary>
/// Something that stands on the school's grid. Its root holds the model, which the game turns, tints and measures; the
/// points below the model are where the game hangs effects, names and people.
/// </summary>
sealed class Building : ModelKind
{
    const float Cell = 2;

    /// <summary>Rows and columns on the grid.</summary>
    public Vector2 Cells { get; set; } = Vector2.One;

    /// <summary>It has a function, and with it points for scaffold, portal and people.</summary>
    public bool Function { get; set; }

    /// <summary>How far before the middle its door is; 0 for what nobody enters.</summary>
    public float Door { get; set; } = 4;

    /// <summary>A piece of a row that is moved as one: the game looks for the mesh on the model itself.</summary>
    public bool Row { get; set; }

    public override void WriteTemplate(TemplateText text, MeshBuilder? mesh) => text.Line($"object {text.Name}", () =>
    {
        float height = MathF.Max(HeightOf(mesh), 0.5f), gap = 0.4f;
        text.Line($"object {text.Name} tag=BuildUnit layer=BuildUnit", () =>
        {
            string view = mesh == null ? "" : $"component MeshView mesh={text.Asset} materials={Materials(mesh)}";
            text.Line($"component BoxShape size={Cells.Y * Cell - gap},{height},{Cells.X * Cell - gap} centre=0,{height / 2},0 trigger=yes");
            if (Row)
                text.Line(view);
            else if (mesh != null)
                text.Line("object body layer=BuildUnit", () => text.Line(view));
            text.Line($"object HeadPoint position=0,{height + 0.6f},0");
            if (Function)
            {
                text.Line("object fx_BuildingPoint");
                text.Line("object fx_Fazhen");
                if (Door > 0)
                    text.Line($"object fx_ChuanSongPoint position=0,0,{Door}");
                text.Line($"object npcPoint position={Cells.Y * Cell / 2 + 0.6f},0,{Cells.X * Cell / 2 + 1}");
            }
            text.OwnLines();
        });
    });
}
