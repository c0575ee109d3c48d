using static Tools.Colours;

namespace Tools;

/// <summary>A pine with flat layers of needles.</summary>
sealed class Pine : ModelPart
{
    public Colour Light { get; set; } = Hex(0x8FBF6A);
    public Colour Dark { get; set; } = Hex(0x2F6650);
    public Colour Bark { get; set; } = Hex(0x7A5640);
    public float Height { get; set; } = 4.4f;
    public int Layers { get; set; } = 5;
    public int Seed { get; set; } = 4;

    public int Cards { get; set; } = 11;

    /// <summary>How far the trunk leans and winds.</summary>
    public float Lean { get; set; } = 0.25f;

    protected override float Build(MeshBuilder mesh)
    {
        var random = new Random(Seed);
        int first = mesh.Vertices.Count;
        var top = new Vector3(Foliage.Spread(random, Lean), Height, Foliage.Spread(random, Lean));
        Foliage.AddTrunk(mesh, top, 0.18f, Bark);
        for (int layer = 0; layer < Layers; layer++)
        {
            float up = (float)layer / (Layers - 1), size = 1.35f - 0.84f * up;
            var aside = new Vector3(Foliage.Spread(random, Lean), 0, Foliage.Spread(random, Lean));
            var centre = top * (0.42f + 0.58f * up) + aside;
            Foliage.AddCrown(mesh, random, centre, new Vector3(size, 0.28f, size), Cards, size * 0.55f * MathF.Pow(11f / Cards, 0.4f), LeafSheet.Needles, isThin: true);
        }
        Foliage.Shade(mesh, first, Height * 0.36f, Height * 1.1f, Light, Dark);
        return Height;
    }
}
