using static Tools.Colours;

namespace Tools;

/// <summary>
/// Trees and grass from flat cards with painted leaves. All cards of a crown take their normals from its centre,
/// which shades the crown as one soft body.
/// </summary>
static class Plants
{
    static readonly Vector4 Bark = Opaque(0x7A5640);

    public static MeshBuilder LeafyTree(int seed, Region leaves, Vector3 light, Vector3 dark)
    {
        var random = new Random(seed);
        var mesh = new MeshBuilder();
        var top = new Vector3(Spread(random, 0.3f), 2.2f, Spread(random, 0.3f));
        Trunk(mesh, top, 0.2f);
        for (int i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f + seed);
            float reach = i == 0 ? 0 : 0.95f;
            var centre = top + new Vector3(cos * reach, i == 0 ? 0.9f : 0.1f + Spread(random, 0.35f), sin * reach);
            if (i > 0)
                mesh.Tube([top * 0.75f, centre], [0.06f], 4, TrimSheet.Plain);
            Crown(mesh, random, centre, new Vector3(0.95f, 0.72f, 0.95f), 15, 0.62f, leaves);
        }
        Shade(mesh, top.Y - 0.4f, top.Y + 1.5f, light, dark);
        return mesh;
    }

    public static MeshBuilder Pine(int seed, Vector3 light, Vector3 dark)
    {
        var random = new Random(seed);
        var mesh = new MeshBuilder();
        var top = new Vector3(Spread(random, 0.25f), 4.4f, Spread(random, 0.25f));
        Trunk(mesh, top, 0.18f);
        for (int layer = 0; layer < 5; layer++)
        {
            float size = 1.35f - 0.21f * layer;
            var aside = new Vector3(Spread(random, 0.25f), 0, Spread(random, 0.25f));
            var centre = top * (0.42f + 0.145f * layer) + aside;
            Crown(mesh, random, centre, new Vector3(size, 0.28f, size), 12, size * 0.55f, TrimSheet.Needles);
        }
        Shade(mesh, 1.6f, 4.8f, light, dark);
        return mesh;
    }

    /// <summary>Three crossing cards of grass.</summary>
    public static void Tuft(MeshBuilder mesh, Vector3 place, float size, Vector3 colour, float turn)
    {
        mesh.Tint = new Vector4(colour, 1);
        for (int i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(turn + i * MathF.PI / 3);
            var up = new Vector3(0, size, 0);
            mesh.Card(place + up, new Vector3(cos, 0, sin) * size, up, TrimSheet.Grass, normal: Vector3.UnitY);
        }
    }

    public static MeshBuilder GrassTuft(Vector3 colour)
    {
        var mesh = new MeshBuilder();
        Tuft(mesh, Vector3.Zero, 0.17f, colour, 0);
        return mesh;
    }

    static void Trunk(MeshBuilder mesh, Vector3 top, float radius)
    {
        mesh.Tint = Bark;
        var bend = new Vector3(top.Z, 0, -top.X) * 0.6f;
        Vector3[] path = [top, top * 0.6f + bend, top * 0.3f + bend, Vector3.Zero];
        mesh.Tube(path, [radius * 0.55f, radius * 0.65f, radius * 0.85f, radius * 1.3f], 6, TrimSheet.Wood);
    }

    static void Crown(MeshBuilder mesh, Random random, Vector3 centre, Vector3 radii, int cards, float size, Region leaves)
    {
        mesh.Tint = Vector4.One;
        for (int i = 0; i < cards; i++)
        {
            // points spread evenly over the egg: the golden angle around, equal steps down
            float height = 1 - 2 * (i + 0.5f) / cards, ring = MathF.Sqrt(1 - height * height);
            var (sin, cos) = MathF.SinCos(i * 2.39996f);
            var outward = new Vector3(cos * ring, height, sin * ring);
            var tilt = new Vector3(Spread(random, 0.5f), Spread(random, 0.5f), Spread(random, 0.5f));
            var facing = Vector3.Normalize(outward + tilt);
            var anyDirection = new Vector3(Spread(random, 1), Spread(random, 1), Spread(random, 1));
            var right = Vector3.Normalize(Vector3.Cross(anyDirection, facing));
            var up = Vector3.Cross(facing, right);
            var normal = outward + new Vector3(0, 0.35f, 0);
            mesh.Card(centre + outward * radii * 0.75f, right * size, up * size, leaves, normal);
        }
    }

    /// <summary>Leaves are dark and cool below, light and warm on top.</summary>
    static void Shade(MeshBuilder mesh, float bottom, float top, Vector3 light, Vector3 dark)
    {
        float firstLeaf = TrimSheet.Leaves.Top;
        mesh.Recolour(vertex =>
        {
            bool leaf = vertex.Uv.Y >= firstLeaf && vertex.Uv.Y < TrimSheet.Plain.Top;
            var colour = Vector3.Lerp(dark, light, Noise.Ease((vertex.Position.Y - bottom) / (top - bottom)));
            return leaf ? colour : vertex.Colour.AsVector3();
        });
    }

    static float Spread(Random random, float reach) => (random.NextSingle() * 2 - 1) * reach;
}
