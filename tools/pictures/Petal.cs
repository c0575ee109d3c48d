using static Tools.Colours;

namespace Tools;

/// <summary>One petal of a cherry.</summary>
sealed class Petal : PicturePainter
{
    public override byte[] Paint()
    {
        var painting = new Painting(32, 32);
        painting.Fill(new Region(0, 0, 1, 1), (_, _) => Opaque(0xF7B6C8) with { W = 0 });
        painting.Ellipse(new Vector2(16, 16), new Vector2(13, 8.5f), Opaque(0xF9C4D2), 1, 35);
        painting.Ellipse(new Vector2(13, 14), new Vector2(7, 4), Opaque(0xFFE6EC), 0.7f, 35);
        return painting.ToPng();
    }
}
