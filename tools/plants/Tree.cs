using static Tools.Colours;

namespace Tools;

/// <summary>A leafy tree: some round crowns on branches.</summary>
sealed class Tree : ModelPart
{
    /// <summary>Cards that close a crown from all sides.</summary>
    const int ThickFrom = 12;

    public TreeLeaves Leaves { get; set; }
    public Colour Light { get; set; } = Hex(0xC4DC62);
    public Colour Dark { get; set; } = Hex(0x3F7A4A);
    public Colour Bark { get; set; } = Hex(0x7A5640);
    public float Height { get; set; } = 2.2f;
    public int Crowns { get; set; } = 5;
    public int Seed { get; set; } = 1;

    /// <summary>Cards of leaves in a crown: few and large ones for trees that are seen from afar.</summary>
    public int Cards { get; set; } = 14;

    protected override float Build(MeshBuilder mesh)
    {
        var random = new Random(Seed);
        int first = mesh.Vertices.Count;
        var leaves = Leaves == TreeLeaves.Blossom ? LeafSheet.Blossom : LeafSheet.Leaves;
        var top = new Vector3(Foliage.Spread(random, 0.3f), Height, Foliage.Spread(random, 0.3f));
        Foliage.AddTrunk(mesh, top, 0.2f, Bark);
        for (int i = 0; i < Crowns; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f + Seed);
            float reach = i == 0 ? 0 : 0.95f;
            var centre = top + new Vector3(cos * reach, i == 0 ? 0.9f : 0.1f + Foliage.Spread(random, 0.35f), sin * reach);
            if (i > 0)
                mesh.Tube([top * 0.75f, centre], [0.06f], 4, TrimSheet.Plain);
            Foliage.AddCrown(mesh, random, centre, new Vector3(0.95f, 0.72f, 0.95f), Cards, 0.64f * MathF.Pow(14f / Cards, 0.4f), leaves, isThin: Cards < ThickFrom);
        }
        Foliage.Shade(mesh, first, top.Y - 0.4f, top.Y + 1.5f, Light, Dark);
        return Height;
    }
}

enum TreeLeaves { Green, Blossom }
