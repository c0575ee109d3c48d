using static Tools.Colours;

namespace Tools;

/// <summary>What the plain shapes have in common.</summary>
abstract class SolidPart : ModelPart
{
    public Colour Colour { get; set; } = Hex(0xC8C1B2);
    public Trim Texture { get; set; }

    /// <summary>Shines by itself, in the dark too.</summary>
    public bool Glow { get; set; }

    protected Region Region => TrimSheet.Row(Texture).Region;
    protected float Metres => TrimSheet.Row(Texture).Metres;

    protected abstract float BuildSolid(MeshBuilder mesh);

    protected override float Build(MeshBuilder mesh)
    {
        mesh.Tint = Colour.ToVector() with { W = Glow ? 0 : 1 };
        return BuildSolid(mesh);
    }
}
