using static Tools.Colours;

namespace Tools;

/// <summary>Falling water in white strands; it repeats downwards.</summary>
sealed class Waterfall : PicturePainter
{
    public override byte[] Paint()
    {
        var painting = new Painting(128, 256);
        painting.Fill(new Region(0, 0, 1, 1), (u, v) =>
        {
            float strand = 0.6f * Noise.Smooth(u * 14, v * 3, 42) + 0.4f * Noise.Smooth(u * 40, v * 6, 120);
            float edge = MathF.Min(u, 1 - u) * 9 - 1.2f * Noise.Smooth(u < 0.5f ? 3 : 7, v * 8, 8);
            return Vector4.Lerp(Opaque(0x8CC4CC), Opaque(0xF4FBFA), Noise.Ease(strand * 1.5f - 0.2f)) with { W = edge > 0 ? 1 : 0 };
        });
        return painting.ToPng();
    }
}
