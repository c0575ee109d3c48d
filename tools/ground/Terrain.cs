using static Tools.Colours;

namespace Tools;

/// <summary>The ground of the school, its paths, and the mountains behind it.</summary>
static class Terrain
{
    const float HalfSize = 64;
    const float GrassMetres = 5;

    /// <summary>Flat where the school stands, hills around it.</summary>
    public static float HeightAt(float x, float z)
    {
        float outside = MathF.Max(0, MathF.Max(MathF.Abs(x) - 24, MathF.Abs(z + 6) - 24));
        return outside * outside * 0.006f * (1 + 0.5f * MathF.Sin(x * 0.21f) * MathF.Cos(z * 0.17f));
    }

    public static MeshBuilder Grass()
    {
        var mesh = new MeshBuilder();
        const int cells = 64;
        mesh.Patch(cells, cells, (u, v) =>
        {
            float x = (u * 2 - 1) * HalfSize, z = (v * 2 - 1) * HalfSize;
            return new Vector3(x, HeightAt(x, z), z);
        }, (u, v) => new Vector2(u, v) * (HalfSize * 2 / GrassMetres));

        Vector3 fresh = Rgb(0xA3BE66), deep = Rgb(0x74994F), dry = Rgb(0xC9BE80);
        mesh.Recolour(vertex =>
        {
            var (x, z) = (vertex.Position.X, vertex.Position.Z);
            float meadow = Noise.Smooth(x * 0.13f + 40, z * 0.13f + 40, 64);
            float patch = Noise.Smooth(x * 0.4f + 80, z * 0.4f + 80, 128);
            return Vector3.Lerp(Vector3.Lerp(fresh, deep, meadow), dry, Noise.Ease(patch * 2 - 1.1f) * 0.6f);
        });
        return mesh;
    }

    public static byte[] PaintGrass()
    {
        var painting = new Painting(256, 256);
        painting.Fill(new Region(0, 0, 1, 1), (u, v) =>
        {
            float light = 0.84f + 0.12f * Noise.Smooth(u * 8, v * 8, 8) + 0.08f * Noise.Smooth(u * 32, v * 32, 32);
            return Grey(light);
        });
        var random = new Random(2);
        for (int i = 0; i < 1500; i++)
        {
            var root = new Vector2(random.NextSingle(), random.NextSingle()) * 256;
            var tip = root + new Vector2(random.NextSingle() * 6 - 3, -3 - random.NextSingle() * 6);
            float light = 0.78f + 0.3f * random.NextSingle();
            painting.Stroke(new Vector4(light, light, light * 0.96f, 1), 2.2f, 0.6f, root, tip);
        }
        return painting.ToPng();
    }

    /// <summary>A paved place or path; <paramref name="width"/> runs across, the ragged border lies at its long sides.</summary>
    public static MeshBuilder Paving(float length, float width)
    {
        // the border rows of the texture are used once on each side, the two inner rows as often as needed
        const float row = TrimSheet.PavingMetres / 4;
        var texture = TrimSheet.Paving;
        var upper = texture with { Height = texture.Height / 4 };
        var inner = texture with { Top = texture.Top + texture.Height / 4, Height = texture.Height / 2 };
        var lower = upper with { Top = texture.Top + texture.Height * 0.75f };

        var mesh = new MeshBuilder { Tint = Opaque(0xD8CAB0) };
        int pairs = Math.Max(1, (int)MathF.Round((width / row - 2) / 2));
        float z = -(pairs + 1) * row;
        Strip(row, upper);
        for (int i = 0; i < pairs; i++)
            Strip(row * 2, inner);
        Strip(row, lower);
        return mesh;

        void Strip(float depth, Region region)
        {
            float next = z + depth;
            int cells = Math.Max(1, (int)(length / 3));
            for (int i = 0; i < cells; i++)
            {
                float left = length * i / cells - length / 2, right = length * (i + 1) / cells - length / 2;
                float repeat = length / cells / TrimSheet.PavingMetres;
                var shifted = region with { Left = i * repeat };
                mesh.Quad(new(left, 0, next), new(right, 0, next), new(right, 0, z), new(left, 0, z), shifted, repeat);
            }
            z = next;
        }
    }

    /// <summary>Three rows of misty mountains, painted as far as light goes: nothing lights them again.</summary>
    public static MeshBuilder Mountains()
    {
        var mesh = new MeshBuilder();
        (float Distance, float Height, uint Peak, uint Mist)[] rows =
            [(230, 60, 0xB4CCDA, 0xE2EDEE), (190, 38, 0x98BCC6, 0xDAE8E6), (150, 20, 0x82ADA6, 0xCDE0D8)];
        foreach (var (distance, height, peak, mist) in rows)
        {
            int first = mesh.Vertices.Count;
            mesh.Tint = Clear(peak);
            mesh.Patch(120, 3, (u, v) =>
            {
                var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                float place = u * 24 + distance;
                float ridge = 0.25f + 0.6f * Peaks(place, 3, 24) + 0.3f * Peaks(place * 3, 7, 72);
                // u runs the other way round than on a ball, so the inside is what is seen
                return new Vector3(sin * distance, float.Lerp(height * ridge, -25, v), -cos * distance);
            }, TrimSheet.Plain.At);
            mesh.Recolour(vertex => Vector3.Lerp(Rgb(mist), Rgb(peak), Noise.Ease(vertex.Position.Y / height * 1.2f)), first);
        }
        return mesh;
    }

    /// <summary>Noise folded at its middle, which turns smooth waves into ridges.</summary>
    static float Peaks(float x, float y, int period) => 1 - MathF.Abs(2 * Noise.Smooth(x, y, period) - 1);
}
