using static Tools.Colours;

namespace Tools;

/// <summary>A round bush.</summary>
sealed class Bush : ModelPart
{
    public float Size { get; set; } = 1;
    public int Seed { get; set; } = 1;
    public int Cards { get; set; } = 9;
    public Colour Light { get; set; } = Hex(0xB6D06A);
    public Colour Dark { get; set; } = Hex(0x4C7F48);

    protected override float Build(MeshBuilder mesh)
    {
        int first = mesh.Vertices.Count;
        Foliage.AddCrown(mesh, new Random(Seed), new Vector3(0, 0.3f, 0) * Size, new Vector3(0.55f, 0.36f, 0.55f) * Size, Cards, 0.46f * Size, LeafSheet.Bush);
        Foliage.Shade(mesh, first, 0, 0.8f * Size, Light, Dark);
        return Size * 0.7f;
    }
}
