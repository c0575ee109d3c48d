using static Tools.Colours;

namespace Tools;

/// <summary>
/// The texture of all things with holes in them: leaves, grass, and the ragged edges of roads. Painted nearly white, as the
/// vertex colour gives the hue. The rows of roads repeat sideways; the first and the last quarter of each is its edge.
/// </summary>
sealed class LeafSheet : PicturePainter
{
    const int Width = 1024, Height = 1024;

    public static readonly Region Paving = Row(0, 256), Dirt = Row(256, 128);
    public static readonly Region Leaves = Cell(0), Blossom = Cell(1), Needles = Cell(2), Grass = Cell(3);
    public static readonly Region Flowers = Cell(4), Reeds = Cell(5), Lotus = Cell(6), Bush = Cell(7);

    /// <summary>Patches for the ground: trodden gravel, and fallen petals.</summary>
    public static readonly Region Yard = Square(0), Petals = Square(1);

    /// <summary>Low flowers and clover, seen from above.</summary>
    public static readonly Region Blooms = Square(2), Clover = Square(3);

    /// <summary>A pool with pebbles round it.</summary>
    public static readonly Region Pool = Square(4);

    /// <summary>Metres after which the rows of roads repeat, and how deep they are.</summary>
    public const float PavingMetres = 6.4f, DirtMetres = 12.8f, PavingDepth = 3.2f, DirtDepth = 3.2f;

    public override byte[] Paint()
    {
        var sheet = new Painting(Width, Height);
        sheet.Fill(Paving, PaintPaving);
        sheet.Fill(Dirt, PaintDirt);
        sheet.Fill(Yard, PaintYard);
        sheet.Fill(Pool, PaintPool);
        new PlantPainter(sheet).Paint();
        return sheet.ToPng();
    }

    static Region Row(int top, int height) => new(0, (float)top / Height, 1, (float)height / Height);

    static Region Cell(int index) => new(index * 0.125f, 392f / Height, 0.125f, 120f / Height);

    static Region Square(int index) => new(index % 4 * 0.25f, (520f + index / 4 * 252) / Height, 248f / Width, 248f / Height);

    /// <summary>Trodden earth with small stones; its edge runs in and out.</summary>
    static Vector4 PaintDirt(float u, float v)
    {
        float edge = MathF.Min(v, 1 - v), ragged = 0.05f + 0.16f * Noise.Smooth(u * 20, v < 0.5f ? 3 : 7, 20) + 0.05f * Noise.Smooth(u * 80, v * 12, 80);
        float light = 0.86f + 0.1f * Noise.Smooth(u * 48, v * 6, 48) - 0.1f * Noise.Smooth(u * 128, v * 16, 128);
        if (Noise.Cell((int)(u * 192), (int)(v * 24)) > 0.965f)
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

    static Vector4 PaintPool(float u, float v)
    {
        float wobble = 0.14f * (Noise.Smooth(u * 5, v * 5, 5) - 0.5f), inside = 0.92f - 2 * Vector2.Distance(new(u, v), new(0.5f)) - wobble;
        if (inside < 0.11f)
        {
            var stone = new Vector2(u, v) * 26;
            float light = 0.7f + 0.3f * Noise.Cell((int)stone.X, (int)stone.Y), gap = MathF.Min(stone.X % 1, stone.Y % 1);
            return Opaque(0xC9C0AE).Light(gap < 0.14f ? light * 0.75f : light) with { W = inside + 0.04f * Noise.Cell((int)stone.X, (int)stone.Y) < 0.02f ? 0 : 1 };
        }
        float ridge = 1 - MathF.Abs(2 * Noise.Smooth(u * 14, v * 18, 40) - 1);
        return Vector4.Lerp(Opaque(0x4A8A92), Opaque(0x9CCFC8), MathF.Pow(ridge, 8) * 0.5f + 0.3f * Noise.Ease(1 - inside * 4));
    }

    /// <summary>Uneven slabs with mossy joints; outside their ragged border the alpha is 0, so grass shows through.</summary>
    static Vector4 PaintPaving(float u, float v)
    {
        const int columns = 8, rows = 4;
        int row = (int)(v * rows);
        float along = u * columns + (row % 2) * 0.5f, down = v * rows % 1;
        int column = (int)along % columns;
        float wobble = 0.035f * (Noise.Smooth(u * 48, v * 24, 48) - 0.5f);
        float edge = MathF.Min(MathF.Min(along % 1, 1 - along % 1), MathF.Min(down, 1 - down)) + wobble;
        float light = 0.84f + 0.16f * Noise.Cell(column + 3, row + 11) - 0.08f * Noise.Smooth(u * 40, v * 20, 40);
        bool border = row == 0 || row == rows - 1;
        if (edge < 0.035f)
            return border ? Clear(0x8A8468) : Opaque(0x8A8468);
        return Grey(light * (0.86f + 0.14f * Noise.Ease((edge - 0.035f) * 12)));
    }
}
