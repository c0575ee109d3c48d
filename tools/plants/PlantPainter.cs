using static Tools.Colours;

namespace Tools;

/// <summary>Paints clusters of leaves, petals, needles and blades on a clear ground (alpha 0).</summary>
sealed class PlantPainter(Painting sheet)
{
    readonly Random random = new(4);

    public void Paint()
    {
        foreach (var cell in new[] { LeafSheet.Leaves, LeafSheet.Blossom, LeafSheet.Needles, LeafSheet.Grass, LeafSheet.Reeds, LeafSheet.Bush })
            sheet.Fill(cell, (_, _) => Grey(0.8f, alpha: 0));
        sheet.Fill(LeafSheet.Flowers, (_, _) => new Vector4(0.55f, 0.68f, 0.36f, 0));
        sheet.Fill(LeafSheet.Lotus, (_, _) => new Vector4(0.4f, 0.62f, 0.42f, 0));

        Cluster(LeafSheet.Leaves, 90, new Vector2(9, 5));
        Cluster(LeafSheet.Blossom, 110, new Vector2(6, 5.5f));
        Cluster(LeafSheet.Bush, 150, new Vector2(6, 4));
        Needles();
        Blades(LeafSheet.Grass, 26, 0.35f, 6);
        Blades(LeafSheet.Reeds, 15, 0.1f, 5);
        Flowers();
        Lotus();
        Petals();
        Carpet(LeafSheet.Clover, 0);
        Carpet(LeafSheet.Blooms, 150);
    }

    void Cluster(Region cell, int count, Vector2 size)
    {
        var (centre, reach) = Place(cell);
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

    void Needles()
    {
        var (centre, reach) = Place(LeafSheet.Needles);
        for (int i = 0; i < 150; i++)
        {
            float angle = random.NextSingle() * MathF.Tau, light = 0.62f + 0.38f * i / 150;
            var root = centre + new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * reach;
            var tip = centre + new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * (reach - new Vector2(4));
            sheet.Stroke(Grey(light), 4, 1.5f, root, Vector2.Lerp(root, tip, 0.4f + 0.6f * random.NextSingle()));
        }
    }

    void Blades(Region cell, int count, float low, float width)
    {
        var (centre, reach) = Place(cell);
        for (int i = 0; i < count; i++)
        {
            float spread = random.NextSingle() * 2 - 1;
            float height = (0.9f + random.NextSingle()) * reach.Y * (1 - low * MathF.Abs(spread));
            var root = centre + new Vector2(spread * reach.X * 0.55f, reach.Y - 2);
            var middle = root + new Vector2(spread * 5, -height * 0.55f);
            var tip = root + new Vector2(spread * 20, -height);
            sheet.Stroke(Grey(0.7f + 0.3f * random.NextSingle()), width, 1.5f, root, middle, tip);
        }
    }

    /// <summary>Stalks with blossoms of five petals; they keep their own colours.</summary>
    void Flowers()
    {
        Vector4[] colours = [Opaque(0xFFF6E6), Opaque(0xF7B5C4), Opaque(0xF9D66B), Opaque(0xC9B4EA)];
        var (centre, reach) = Place(LeafSheet.Flowers);
        for (int i = 0; i < 15; i++)
        {
            var root = centre + new Vector2((random.NextSingle() * 2 - 1) * reach.X * 0.6f, reach.Y - 2);
            var top = root + new Vector2((root.X - centre.X) * 0.45f, -reach.Y * (0.7f + random.NextSingle() * 0.95f));
            sheet.Stroke(Opaque(0x7FA34C), 4, 2.5f, root, top);
            var colour = colours[i % colours.Length];
            for (int petal = 0; petal < 5; petal++)
            {
                var (sin, cos) = MathF.SinCos(petal * MathF.Tau / 5 + i);
                sheet.Ellipse(top + new Vector2(cos, sin) * 4.4f, new Vector2(4.2f, 3.4f), colour.Light(0.9f + 0.1f * sin), 1, petal * 72);
            }
            sheet.Ellipse(top, new Vector2(2.4f), Opaque(0xE9A23C));
        }
    }

    void Petals()
    {
        sheet.Fill(LeafSheet.Petals, (_, _) => new Vector4(0.8f, 0.7f, 0.62f, 0));
        var (centre, reach) = Place(LeafSheet.Petals);
        for (int i = 0; i < 420; i++)
        {
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            var place = centre + new Vector2(cos, sin) * reach * MathF.Pow(random.NextSingle(), 0.62f) * 0.96f;
            sheet.Ellipse(place, new Vector2(3.2f, 2.1f), Grey(0.82f + 0.18f * random.NextSingle()), 1, random.Next(360));
        }
    }

    /// <summary>Small leaves close to the ground, thinning out towards the edge, with some blossoms.</summary>
    void Carpet(Region cell, int blossoms)
    {
        Vector4[] colours = [Opaque(0xFFF8EA), Opaque(0xF4B4C6), Opaque(0xF7DC86), Opaque(0xCDBBEE)];
        sheet.Fill(cell, (_, _) => new Vector4(0.54f, 0.66f, 0.38f, 0));
        var (centre, reach) = Place(cell);
        for (int i = 0; i < 620; i++)
        {
            var leaf = Strewn(0.5f);
            float light = 0.86f + 0.2f * random.NextSingle();
            sheet.Ellipse(leaf, new Vector2(3.6f, 2.5f), Opaque(0x86A55A).Light(light), 1, random.Next(360));
        }
        for (int i = 0; i < blossoms; i++)
        {
            var place = Strewn(0.55f);
            sheet.Ellipse(place, new Vector2(4), colours[random.Next(colours.Length)]);
            sheet.Ellipse(place, new Vector2(1.4f), Opaque(0xE0A040));
        }

        // in drifts, so that no two edges of the patch look alike
        Vector2 Strewn(float edge)
        {
            while (true)
            {
                var place = new Vector2(random.NextSingle(), random.NextSingle()) * 2 - Vector2.One;
                float drift = Noise.Smooth(place.X * 3 + 20, place.Y * 3 + 20, 50) + 0.5f * Noise.Smooth(place.X * 7 + 40, place.Y * 7 + 40, 90);
                if (drift * 0.75f > place.Length() - edge + 0.25f && place.Length() < 0.96f)
                    return centre + place * reach;
            }
        }
    }

    /// <summary>Round leaves that lie on water, and two blossoms.</summary>
    void Lotus()
    {
        var (centre, reach) = Place(LeafSheet.Lotus);
        (float X, float Y, float Size)[] leaves = [(-0.45f, -0.4f, 24), (0.5f, -0.35f, 19), (-0.1f, 0.42f, 25), (0.62f, 0.5f, 15), (-0.7f, 0.55f, 12)];
        foreach (var (x, y, size) in leaves)
        {
            var middle = centre + new Vector2(x, y) * reach;
            sheet.Ellipse(middle, new Vector2(size), Opaque(0x4F8F58));
            sheet.Ellipse(middle - new Vector2(1, 2), new Vector2(size - 2.5f), Opaque(0x6FAE66));
            for (int vein = 0; vein < 7; vein++)
            {
                var (sin, cos) = MathF.SinCos(vein * MathF.Tau / 7 + x);
                sheet.Stroke(Opaque(0x8CC47C), 1.6f, 0.8f, middle, middle + new Vector2(cos, sin) * (size - 4));
            }
        }
        foreach (var place in new[] { new Vector2(0.1f, -0.05f), new Vector2(-0.75f, 0.05f) })
        {
            var middle = centre + place * reach;
            for (int petal = 0; petal < 8; petal++)
            {
                var (sin, cos) = MathF.SinCos(petal * MathF.Tau / 8);
                sheet.Ellipse(middle + new Vector2(cos, sin) * 6, new Vector2(6, 3.4f), Opaque(0xF6B9CB).Light(0.92f + 0.08f * cos), 1, petal * 45);
            }
            sheet.Ellipse(middle, new Vector2(3.5f), Opaque(0xFBE9A8));
        }
    }

    (Vector2 Centre, Vector2 Reach) Place(Region cell)
    {
        var size = new Vector2(sheet.Width, sheet.Height);
        return (cell.At(0.5f, 0.5f) * size, new Vector2(cell.Width, cell.Height) * size / 2 - new Vector2(2));
    }
}
