using static Tools.Colours;

namespace Tools;

/// <summary>A cloud of smoke or mist with uneven edges.</summary>
sealed class Puff : PicturePainter
{
    public Colour Colour { get; set; } = Hex(0xFFFFFF);
    public float Strength { get; set; } = 0.8f;

    public override byte[] Paint()
    {
        var painting = new Painting(128, 128);
        painting.Fill(new Region(0, 0, 1, 1), (u, v) =>
        {
            float wisp = 0.6f * Noise.Smooth(u * 5, v * 5, 5) + 0.3f * Noise.Smooth(u * 12, v * 12, 12);
            float inside = 1.05f - 2 * Vector2.Distance(new(u, v), new(0.5f)) - wisp * 0.55f;
            return Colour.ToVector().Light(0.9f + 0.15f * wisp) with { W = Strength * Noise.Ease(inside * 1.6f) };
        });
        return painting.ToPng();
    }
}
