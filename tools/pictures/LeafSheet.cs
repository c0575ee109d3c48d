using static Tools.Colours;

namespace Tools;

/// <summary>
/// The texture of all things with holes in them: leaves, grass, and the ragged edges of roads. Painted nearly white, as the
/// vertex colour gives the hue. The rows of roads repeat sideways; the first and the last quarter of each is its edge.
/// </summary>
sealed class LeafSheet : PicturePainter
{
    const int Size = 512;

    public static readonly Region Paving = Row(0, 256), Dirt = Row(256, 128);
    public static readonly Region Leaves = Cell(0), Blossom = Cell(1), Needles = Cell(2), Grass = Cell(3);

    /// <summary>Metres after which the rows of roads repeat.</summary>
    public const float PavingMetres = 3.2f, DirtMetres = 6.4f;

    public override byte[] Paint()
    {
        var sheet = new Painting(Size, Size);
        sheet.Fill(Paving, PaintPaving);
        sheet.Fill(Dirt, PaintDirt);
        PlantPainter.Paint(sheet, Leaves, Blossom, Needles, Grass);
        return sheet.ToPng();
    }

    static Region Row(int top, int height) => new(0, (float)top / Size, 1, (float)height / Size);

    static Region Cell(int index) => new(index * 0.25f, 392f / Size, 0.25f, 112f / Size);

    /// <summary>Trodden earth with small stones; its edge runs in and out.</summary>
    static Vector4 PaintDirt(float u, float v)
    {
        float edge = MathF.Min(v, 1 - v), ragged = 0.05f + 0.16f * Noise.Smooth(u * 10, v < 0.5f ? 3 : 7, 10) + 0.05f * Noise.Smooth(u * 40, v * 12, 40);
        float light = 0.86f + 0.1f * Noise.Smooth(u * 24, v * 6, 24) - 0.1f * Noise.Smooth(u * 64, v * 16, 64);
        if (Noise.Cell((int)(u * 96), (int)(v * 24)) > 0.965f)
            light += 0.12f;
        return Grey(light * (0.88f + 0.12f * Noise.Ease((edge - ragged) * 9)), edge < ragged ? 0 : 1);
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
