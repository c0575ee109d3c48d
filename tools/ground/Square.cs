using static Tools.Colours;

namespace Tools;

/// <summary>A paved place with a kerb of long stones.</summary>
sealed class Square : ModelPart
{
    public Vector2 Size { get; set; } = new(12, 10);
    public float Lift { get; set; } = 0.015f;
    public Colour Colour { get; set; } = Hex(0xD8CAB0);
    public Colour Kerb { get; set; } = Hex(0xC2B8A4);

    protected override float Build(MeshBuilder mesh)
    {
        const float edge = 0.4f;
        var texture = LeafSheet.Paving;
        var inner = texture with { Top = texture.Top + texture.Height / 4, Height = texture.Height / 2 };
        float depth = LeafSheet.PavingDepth / 2;
        int rows = Math.Max(1, (int)MathF.Round(Size.Y / depth)), columns = Math.Max(1, (int)MathF.Round(Size.X / 4));
        mesh.Tint = Colour.ToVector();
        for (int i = 0; i < rows * columns; i++)
        {
            float left = Size.X * (i % columns) / columns - Size.X / 2, right = left + Size.X / columns;
            float back = Size.Y * (i / columns) / rows - Size.Y / 2, front = back + Size.Y / rows, repeat = Size.X / columns / LeafSheet.PavingMetres;
            var region = inner with { Left = i % columns * repeat % 1 };
            mesh.Ribbon(new(left, Lift, back), new(left, Lift, front), new(right, Lift, front), new(right, Lift, back), region, repeat);
        }
        mesh.Tint = Kerb.ToVector();
        foreach (int side in new[] { -1, 1 })
        {
            mesh.Box(new Vector3(0, Lift, side * Size.Y / 2), new Vector3(Size.X + edge, 0.06f, edge), TrimSheet.Stone, TrimSheet.StoneMetres);
            mesh.Box(new Vector3(side * Size.X / 2, Lift, 0), new Vector3(edge, 0.06f, Size.Y + edge), TrimSheet.Stone, TrimSheet.StoneMetres);
        }
        return 0;
    }
}
