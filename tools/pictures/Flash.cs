using static Tools.Colours;

namespace Tools;

/// <summary>A burst of light with rays of uneven length, for the moment of a blow.</summary>
sealed class Flash : PicturePainter
{
    public Colour Colour { get; set; } = Hex(0xFFD890);
    public int Rays { get; set; } = 11;

    public override byte[] Paint()
    {
        var painting = new Painting(128, 128);
        painting.Fill(new Region(0, 0, 1, 1), (u, v) =>
        {
            var at = new Vector2(u * 2 - 1, v * 2 - 1);
            float distance = at.Length(), turn = (MathF.Atan2(at.Y, at.X) / MathF.Tau + 1) % 1 * Rays;
            float length = 0.55f + 0.42f * Noise.Cell((int)turn, 3), across = MathF.Abs(turn % 1 - 0.5f) * 2;
            float ray = Noise.Ease((1 - distance / length) * 1.5f) * Noise.Ease((1 - across) * 1.3f);
            float light = Math.Clamp(ray + 1.5f * Noise.Ease(1 - distance * 2.6f), 0, 1);
            return Vector4.Lerp(Colour.ToVector(), Vector4.One, Noise.Ease(light * 1.5f - 0.6f)) with { W = light };
        });
        return painting.ToPng();
    }
}
