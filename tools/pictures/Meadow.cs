using static Tools.Colours;

namespace Tools;

/// <summary>Grass from above, painted nearly white; it repeats both ways.</summary>
sealed class Meadow : PicturePainter
{
    const int Size = 512;

    public override byte[] Paint()
    {
        var painting = new Painting(Size, Size);
        painting.Fill(new Region(0, 0, 1, 1), (u, v) => Grey(0.84f + 0.12f * Noise.Smooth(u * 8, v * 8, 8) + 0.07f * Noise.Smooth(u * 32, v * 32, 32)));
        var random = new Random(2);
        for (int i = 0; i < 5200; i++)
        {
            var root = new Vector2(random.NextSingle(), random.NextSingle()) * Size;
            var tip = root + new Vector2(random.NextSingle() * 7 - 3.5f, -4 - random.NextSingle() * 7);
            float light = 0.78f + 0.3f * random.NextSingle();
            painting.Stroke(new Vector4(light, light, light * 0.95f, 1), 2.2f, 0.7f, root, tip);
        }
        return painting.ToPng();
    }
}
