using static Tools.Colours;

namespace Tools;

/// <summary>Rings, a star and signs of light on a clear ground.</summary>
sealed class MagicCircle : PicturePainter
{
    const int Size = 256;

    public Colour Colour { get; set; } = Hex(0x8FE8FF);

    /// <summary>Corners of the star.</summary>
    public int Points { get; set; } = 8;

    public override byte[] Paint()
    {
        var painting = new Painting(Size, Size);
        var clear = Colour.ToVector() with { W = 0 };
        painting.Fill(new Region(0, 0, 1, 1), (u, v) => clear with { W = 0.45f * Noise.Ease(1 - 2.05f * Vector2.Distance(new(u, v), new(0.5f))) });
        var bright = Vector4.Lerp(Colour.ToVector(), Vector4.One, 0.2f);
        Ring(painting, 0.96f, 4, bright);
        Ring(painting, 0.82f, 2.5f, bright);
        Ring(painting, 0.5f, 2.5f, bright);
        for (int i = 0; i < Points; i++)
        {
            painting.Stroke(bright, 2.6f, 2.6f, At(i, 0.82f), At(i + Points * 3 / 8f, 0.82f));
            // a sign between the outer rings
            painting.Stroke(bright, 4, 2, At(i + 0.42f, 0.93f), At(i + 0.5f, 0.86f), At(i + 0.58f, 0.93f));
            painting.Ellipse(At(i, 0.5f), new Vector2(5), bright);
        }
        return painting.ToPng();
    }

    static void Ring(Painting painting, float radius, float width, Vector4 colour)
    {
        for (int i = 0; i < 64; i++)
            painting.Stroke(colour, width, width, Turned(i / 64f, radius), Turned((i + 1) / 64f, radius));
    }

    Vector2 At(float point, float radius) => Turned(point / Points, radius);

    static Vector2 Turned(float turn, float radius)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
        return new Vector2(0.5f + cos * radius / 2, 0.5f + sin * radius / 2) * Size;
    }
}
