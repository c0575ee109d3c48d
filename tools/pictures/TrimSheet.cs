using static Tools.Colours;

namespace Tools;

/// <summary>
/// The one texture of all buildings. Each row repeats sideways, so that roofs and walls of any length use it.
/// Tiles, plaster and stone are painted nearly white: the vertex colour gives them their hue.
/// </summary>
sealed class TrimSheet : PicturePainter
{
    const int Width = 512, Height = 1024;

    public static readonly Region Tiles = Row(0, 160);
    public static readonly Region Plaster = Row(160, 64);
    public static readonly Region Stone = Row(224, 96);
    public static readonly Region Wood = Row(320, 64);
    public static readonly Region Beam = Row(384, 48);
    public static readonly Region Window = Row(432, 144) with { Width = 0.5f };
    public static readonly Region Door = Row(432, 144) with { Left = 0.5f, Width = 0.5f };
    public static readonly Region Plain = new(0.02f, 970f / Height, 0.9f, 16f / Height);

    /// <summary>Metres after which each row repeats.</summary>
    public const float TilesMetres = 1.8f, PlasterMetres = 4, StoneMetres = 2.4f;
    public const float WoodMetres = 1.6f, BeamMetres = 1.8f;

    /// <summary>A row by its name in descriptions, and the metres after which it repeats.</summary>
    public static (Region Region, float Metres) Row(Trim trim) => trim switch
    {
        Trim.Tiles => (Tiles, TilesMetres),
        Trim.Plaster => (Plaster, PlasterMetres),
        Trim.Stone => (Stone, StoneMetres),
        Trim.Wood => (Wood, WoodMetres),
        Trim.Beam => (Beam, BeamMetres),
        _ => (Plain, 1),
    };

    public override byte[] Paint()
    {
        var sheet = new Painting(Width, Height);
        sheet.Fill(Tiles, PaintTiles);
        sheet.Fill(Plaster, PaintPlaster);
        sheet.Fill(Stone, PaintStone);
        sheet.Fill(Wood, PaintWood);
        sheet.Fill(Beam, PaintBeam);
        sheet.Fill(Window, PaintWindow);
        sheet.Fill(Door, PaintDoor);
        sheet.Fill(new Region(0, 950f / Height, 1, 74f / Height), (_, _) => Vector4.One);
        return sheet.ToPng();
    }

    static Region Row(int top, int height) => new(0, (float)top / Height, 1, (float)height / Height);

    /// <summary>Round cover tiles between flat channels, with the shadow of each course on the next.</summary>
    static Vector4 PaintTiles(float u, float v)
    {
        const int columns = 8, courses = 9;
        float across = u * columns % 1, down = v * courses % 1;
        float round = MathF.Sqrt(MathF.Max(0, 1 - MathF.Pow((across - 0.5f) / 0.27f, 2)));
        float light = round > 0 ? 0.62f + 0.38f * round : 0.5f + 0.1f * MathF.Cos(across * MathF.Tau);
        light *= 1 - 0.28f * Noise.Ease((down - 0.8f) * 5) + 0.08f * (1 - down);
        light *= 0.9f + 0.16f * Noise.Cell((int)(u * columns), (int)(v * courses));
        return v > 0.965f ? Grey(light * 1.25f) : Grey(light); // the end tiles along the eave catch the sun
    }

    /// <summary>Damp rises a little at the foot of the wall.</summary>
    static Vector4 PaintPlaster(float u, float v)
    {
        return Grey(0.93f + 0.07f * Noise.Smooth(u * 16, v * 4, 16) - 0.12f * Noise.Ease((v - 0.7f) * 3));
    }

    static Vector4 PaintWood(float u, float v)
    {
        bool joint = u * 8 % 1 < 0.05f;
        return Grey(0.8f + 0.2f * Noise.Smooth(u * 64, v * 3, 64) - (joint ? 0.3f : 0));
    }

    static Vector4 PaintStone(float u, float v)
    {
        int course = (int)(v * 2);
        float along = u * 4 + course * 0.5f, down = v * 2 % 1;
        float edge = MathF.Min(MathF.Min(along % 1, 1 - along % 1) * 2.4f, MathF.Min(down, 1 - down));
        float light = 0.84f + 0.12f * Noise.Cell((int)along % 4, course) + 0.06f * Noise.Smooth(u * 32, v * 8, 32);
        return Grey(light * (0.7f + 0.3f * Noise.Ease(edge * 14)));
    }

    /// <summary>The painted beam under the eaves: green and blue fields framed in gold.</summary>
    static Vector4 PaintBeam(float u, float v)
    {
        float place = u * 4 % 1, distance = MathF.Abs(place - 0.5f) * 2, height = MathF.Abs(v - 0.5f) * 2;
        if (height > 0.82f)
            return Opaque(0xE2B257);
        float diamond = distance + height * 0.7f;
        if (diamond < 0.28f)
            return Opaque(0xE9C36B);
        if (diamond is > 0.62f and < 0.72f)
            return Opaque(0xF0E6C8);
        bool green = (int)(u * 4) % 2 == 0 == diamond < 0.65f;
        return Opaque(green ? 0x2E8C7Au : 0x2F6FA0u);
    }

    static Vector4 PaintWindow(float u, float v)
    {
        if (u is < 0.05f or > 0.95f || v is < 0.05f or > 0.95f)
            return Opaque(0x8E3B27);
        float lattice = MathF.Min(FromBar(u * 6), FromBar(v * 5));
        float ring = MathF.Abs(MathF.Max(MathF.Abs(u - 0.5f), MathF.Abs(v - 0.5f)) - 0.26f);
        if (lattice < 0.09f || ring < 0.016f)
            return Opaque(0x7A3322);
        return Vector4.Lerp(Opaque(0xFBE3B0), Opaque(0xD9A868), v); // warm paper
    }

    /// <summary>The distance to the nearest of the bars that stand at every whole number.</summary>
    static float FromBar(float x) => MathF.Abs(x - MathF.Round(x));

    static Vector4 PaintDoor(float u, float v)
    {
        float leaf = u * 2 % 1;
        if (leaf is < 0.07f or > 0.93f || v is < 0.04f or > 0.96f || MathF.Abs(v - 0.6f) < 0.025f)
            return Opaque(0x8E3B27);
        if (v > 0.6f)
            return Opaque(MathF.Abs(leaf - 0.5f) * 2.6f + MathF.Abs(v - 0.79f) * 6 < 0.8f ? 0xB9592Fu : 0x9A4329u);
        float slant = MathF.Min(FromBar(leaf * 4 + v * 7), FromBar(leaf * 4 - v * 7));
        return slant < 0.1f ? Opaque(0xC98A3C) : Vector4.Lerp(Opaque(0xF6D9A0), Opaque(0xCC9558), v);
    }
}

/// <summary>The rows of the <see cref="TrimSheet"/> that descriptions can name.</summary>
enum Trim { Plain, Tiles, Plaster, Stone, Wood, Beam }
