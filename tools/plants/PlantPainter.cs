using static Tools.Colours;

namespace Tools;

/// <summary>Paints clusters of leaves, petals, needles and blades on a clear ground (alpha 0).</summary>
static class PlantPainter
{
    public static void Paint(Painting sheet, Region leaves, Region blossom, Region needles, Region grass)
    {
        var random = new Random(4);
        foreach (var cell in new[] { leaves, blossom, needles, grass })
            sheet.Fill(cell, (_, _) => Grey(0.8f, alpha: 0));

        Cluster(sheet, leaves, random, 90, new Vector2(9, 5));
        Cluster(sheet, blossom, random, 110, new Vector2(6, 5.5f));
        Needles(sheet, needles, random);
        Blades(sheet, grass, random);
    }

    static void Cluster(Painting sheet, Region cell, Random random, int count, Vector2 size)
    {
        var (centre, reach) = Place(sheet, cell);
        for (int i = 0; i < count; i++)
        {
            // later leaves lie on top: they are lighter and nearer to the middle
            float late = (float)i / count, angle = random.NextSingle() * MathF.Tau;
            float distance = MathF.Sqrt(random.NextSingle()) * (1 - 0.35f * late);
            var (sin, cos) = MathF.SinCos(angle);
            var offset = new Vector2(cos, sin) * (reach - new Vector2(size.X)) * distance;
            float light = 0.66f + 0.3f * late + 0.08f * random.NextSingle();
            sheet.Ellipse(centre + offset, size, Grey(light), 1, random.Next(360));
        }
    }

    static void Needles(Painting sheet, Region cell, Random random)
    {
        var (centre, reach) = Place(sheet, cell);
        for (int i = 0; i < 150; i++)
        {
            float angle = random.NextSingle() * MathF.Tau, light = 0.62f + 0.38f * i / 150;
            var root = centre + new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * reach;
            var tip = centre + new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * (reach - new Vector2(4));
            sheet.Stroke(Grey(light), 4, 1.5f, root, Vector2.Lerp(root, tip, 0.4f + 0.6f * random.NextSingle()));
        }
    }

    static void Blades(Painting sheet, Region cell, Random random)
    {
        var (centre, reach) = Place(sheet, cell);
        for (int i = 0; i < 26; i++)
        {
            float spread = random.NextSingle() * 2 - 1;
            float height = (0.9f + random.NextSingle()) * reach.Y * (1 - 0.35f * MathF.Abs(spread));
            var root = centre + new Vector2(spread * reach.X * 0.55f, reach.Y - 2);
            var middle = root + new Vector2(spread * 5, -height * 0.55f);
            var tip = root + new Vector2(spread * 20, -height);
            float light = 0.7f + 0.3f * random.NextSingle();
            sheet.Stroke(Grey(light), 6, 1.5f, root, middle, tip);
        }
    }

    static (Vector2 Centre, Vector2 Reach) Place(Painting sheet, Region cell)
    {
        var size = new Vector2(sheet.Width, sheet.Height);
        return (cell.At(0.5f, 0.5f) * size, new Vector2(cell.Width, cell.Height) * size / 2 - new Vector2(2));
    }
}
