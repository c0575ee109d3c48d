using static Tools.Colours;

namespace Tools;

/// <summary>Still water with soft lines of light; it repeats both ways.</summary>
sealed class Water : PicturePainter
{
    public Colour Deep { get; set; } = Hex(0x4E8F96);
    public Colour Light { get; set; } = Hex(0x9CCFC8);

    public override byte[] Paint()
    {
        var painting = new Painting(256, 256);
        painting.Fill(new Region(0, 0, 1, 1), (u, v) =>
        {
            float bend = Noise.Smooth(u * 6, v * 6, 6) - 0.5f;
            float ridge = 1 - MathF.Abs(2 * Noise.Smooth(u * 9 + bend * 2, v * 12 + bend * 2, 36) - 1);
            float glint = MathF.Pow(ridge, 9) * 0.42f + 0.3f * Noise.Smooth(u * 4, v * 4, 4);
            return Vector4.Lerp(Deep.ToVector(), Light.ToVector(), glint);
        });
        return painting.ToPng();
    }
}
