using static Tools.Colours;

namespace Tools;

/// <summary>The light that a blade leaves in the air: bright along its outer edge, its tips towards the bottom.</summary>
sealed class Crescent : PicturePainter
{
    public Colour Colour { get; set; } = Hex(0x8FD8FF);

    public override byte[] Paint()
    {
        var painting = new Painting(128, 128);
        painting.Fill(new Region(0, 0, 1, 1), (u, v) =>
        {
            var at = new Vector2(u * 2 - 1, v * 2 - 1);
            float edge = 0.94f - at.Length(), inner = Vector2.Distance(at, new Vector2(0, 0.42f)) - 0.8f;
            float streak = 0.75f + 0.5f * Noise.Smooth(MathF.Atan2(at.X, -at.Y) * 2 + 20, at.Length() * 26, 60);
            float light = Noise.Ease(edge * 9) * Noise.Ease(inner * 2.6f) * streak;
            return Vector4.Lerp(Colour.ToVector(), Vector4.One, Noise.Ease(light * 1.4f - 0.5f)) with { W = Math.Clamp(light * 1.5f, 0, 1) };
        });
        return painting.ToPng();
    }
}
