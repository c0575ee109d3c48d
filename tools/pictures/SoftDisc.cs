using static Tools.Colours;

namespace Tools;

/// <summary>A round spot that fades towards its edge: shadows below feet, and lights.</summary>
sealed class SoftDisc : PicturePainter
{
    public Colour Colour { get; set; } = Hex(0xFFFFFF);
    public float Strength { get; set; } = 1;
    public int Size { get; set; } = 64;

    public override byte[] Paint()
    {
        var painting = new Painting(Size, Size);
        painting.Fill(new Region(0, 0, 1, 1), (u, v) =>
        {
            float distance = Vector2.Distance(new Vector2(u, v), new Vector2(0.5f)) * 2;
            return Colour.ToVector() with { W = Strength * Noise.Ease((1 - distance) * 1.4f) };
        });
        return painting.ToPng();
    }
}
