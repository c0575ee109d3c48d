using static Tools.Colours;

namespace Tools;

/// <summary>A clump of bamboo canes that lean apart.</summary>
sealed class Bamboo : ModelPart
{
    public int Canes { get; set; } = 7;
    public float Height { get; set; } = 4.2f;
    public Colour Light { get; set; } = Hex(0xBFD86A);
    public Colour Dark { get; set; } = Hex(0x4E8A4C);
    public int Seed { get; set; } = 2;

    protected override float Build(MeshBuilder mesh)
    {
        var random = new Random(Seed);
        int first = mesh.Vertices.Count;
        for (int i = 0; i < Canes; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            float reach = 0.16f + 0.5f * MathF.Sqrt((float)i / Canes), height = Height * (0.75f + 0.25f * random.NextSingle());
            var foot = new Vector3(cos, 0, sin) * reach;
            var top = foot + new Vector3(cos * 0.5f, height, sin * 0.5f);
            mesh.Tint = Opaque(0x86AE52);
            mesh.Tube([top, foot], [0.025f, 0.05f], 4, TrimSheet.Plain);
            Foliage.AddCrown(mesh, random, Vector3.Lerp(foot, top, 0.8f), new Vector3(0.42f, 0.95f, 0.42f), 5, 0.5f, LeafSheet.Needles, isThin: true);
        }
        Foliage.Shade(mesh, first, Height * 0.4f, Height, Light, Dark);
        return Height;
    }
}
