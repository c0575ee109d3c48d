using static Tools.Colours;

namespace Tools;

/// <summary>
/// The texture of all things with holes in them: leaves, grass, and the ragged edges of roads. Painted nearly white, as the
/// vertex colour gives the hue. The rows of roads repeat sideways; the first and the last quarter of each is its edge.
/// </summary>
sealed class LeafSheet : PicturePainter
{
    const int Width = 512, Height = 1024;

    public static readonly Region Paving = Row(0, 256), Dirt = Row(256, 128);
    public static readonly Region Leaves = Cell(0), Blossom = Cell(1), Needles = Cell(2), Grass = Cell(3);
    public static readonly Region Flowers = Cell(4), Reeds = Cell(5), Lotus = Cell(6), Bush = Cell(7);

    /// <summary>Patches for the ground: trodden gravel, and fallen petals.</summary>
    public static readonly Region Yard = new(0, 656f / Height, 0.5f, 256f / Height), Petals = new(0.5f, 656f / Height, 0.5f, 256f / Height);

    /// <summary>Metres after which the rows of roads repeat.</summary>
    public const float PavingMetres = 3.2f, DirtMetres = 6.4f;

    public override byte[] Paint()
    {
        var sheet = new Painting(Width, Height);
        sheet.Fill(Paving, PaintPaving);
        sheet.Fill(Dirt, PaintDirt);
        sheet.Fill(Yard, PaintYard);
        new PlantPainter(sheet).Paint();
        return sheet.ToPng();
    }

    static Region Row(int top, int height) => new(0, (float)top / Height, 1, (float)height / Height);

    static Region Cell(int index) => new(index % 4 * 0.25f, (392f + index / 4 * 128) / Height, 0.25f, 120f / Height);

    /// <summary>Trodden earth with small stones; its edge runs in and out.</summary>
    static Vector4 PaintDirt(float u, float v)
    {
        float edge = MathF.Min(v, 1 - v), ragged = 0.05f + 0.16f * Noise.Smooth(u * 10, v < 0.5f ? 3 : 7, 10) + 0.05f * Noise.Smooth(u * 40, v * 12, 40);
        float light = 0.86f + 0.1f * Noise.Smooth(u * 24, v * 6, 24) - 0.1f * Noise.Smooth(u * 64, v * 16, 64);
        if (Noise.Cell((int)(u * 96), (int)(v * 24)) > 0.965f)
            light += 0.12f;
        return Grey(light * (0.88f + 0.12f * Noise.Ease((edge - ragged) * 9)), edge < ragged ? 0 : 1);
    }

    static Vector4 PaintYard(float u, float v)
    {
        // a square with round corners, whose edge runs in and out
        var away = Vector2.Max(Vector2.Abs(new Vector2(u - 0.5f, v - 0.5f)) * 2 - new Vector2(0.6f), Vector2.Zero);
        float ragged = 0.16f * Noise.Smooth(u * 9, v * 9, 9) + 0.08f * Noise.Smooth(u * 30, v * 30, 30);
        float inside = 0.38f - away.Length() - ragged;
        float light = 0.84f + 0.12f * Noise.Smooth(u * 20, v * 20, 20) - 0.1f * Noise.Smooth(u * 60, v * 60, 60);
        if (Noise.Cell((int)(u * 90), (int)(v * 90)) > 0.95f)
            light += 0.13f;
        return Grey(light * (0.88f + 0.12f * Noise.Ease(inside * 9)), inside < 0 ? 0 : 1);
    }

    /// <summary>Uneven slabs with mossy joints; outside their ragged border the alpha is 0, so grass shows through.</summary>
    static Vector4 PaintPaving(float u, float v)
    {
        const int columns = 4, rows = 4;
        int row = (int)(v * rows);
        float along = u * columns + (row % 2) * 0.5f, down = v * rows % 1;
        int column = (int)along % columns;
        float wobble = 0.035f * (Noise.Smooth(u * 24, v * 24, 24) - 0.5f);
        float edge = MathF.Min(MathF.Min(along % 1, 1 - along % 1), MathF.Min(down, 1 - down)) + wobble;
        float light = 0.84f + 0.16f * Noise.Cell(column + 3, row + 11) - 0.08f * Noise.Smooth(u * 20, v * 20, 20);
        bool border = row == 0 || row == rows - 1;
        if (edge < 0.035f)
            return border ? Clear(0x8A8468) : Opaque(0x8A8468);
        return Grey(light * (0.86f + 0.14f * Noise.Ease((edge - 0.035f) * 12)));
    }
}
