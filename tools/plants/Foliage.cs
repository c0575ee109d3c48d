namespace Tools;

/// <summary>
/// Crowns from flat cards with painted leaves. All cards of a crown take their normals from its centre, which shades the
/// crown as one soft body.
/// </summary>
static class Foliage
{
    public static void AddTrunk(MeshBuilder mesh, Vector3 top, float radius, Colour bark)
    {
        mesh.Tint = bark.ToVector();
        var bend = new Vector3(top.Z, 0, -top.X) * 0.6f;
        Vector3[] path = [top, top * 0.6f + bend, top * 0.3f + bend, Vector3.Zero];
        mesh.Tube(path, [radius * 0.55f, radius * 0.65f, radius * 0.85f, radius * 1.3f], 6, TrimSheet.Wood);
    }

    /// <param name="isThin">One sees through it, so its cards are drawn from behind too.</param>
    public static void AddCrown(MeshBuilder mesh, Random random, Vector3 centre, Vector3 radii, int cards, float size, Region leaves, bool isThin = false)
    {
        mesh.Tint = Vector4.One;
        for (int i = 0; i < cards; i++)
        {
            // points spread evenly over the egg: the golden angle around, equal steps down
            float height = 1 - 2 * (i + 0.5f) / cards, ring = MathF.Sqrt(1 - height * height);
            var (sin, cos) = MathF.SinCos(i * 2.39996f);
            var outward = new Vector3(cos * ring, height, sin * ring);
            var facing = Vector3.Normalize(outward + new Vector3(0, 0.2f, 0) + Spread3(random, 0.35f));
            var right = Vector3.Normalize(Vector3.Cross(Spread3(random, 1), facing));
            var up = Vector3.Cross(facing, right);
            mesh.Card(centre + outward * radii * 0.75f, right * size, up * size, leaves, normal: outward + new Vector3(0, 0.35f, 0), hasBack: isThin);
        }
    }

    /// <summary>Three crossing cards of something that stands upright.</summary>
    public static void AddTuft(MeshBuilder mesh, Vector3 place, float size, Vector4 colour, float turn, Region? texture = null)
    {
        mesh.Tint = colour;
        for (int i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(turn + i * MathF.PI / 3);
            var up = new Vector3(0, size, 0);
            mesh.Card(place + up, new Vector3(cos, 0, sin) * size, up, texture ?? LeafSheet.Grass, normal: Vector3.UnitY, hasBack: true);
        }
    }

    /// <summary>Leaves are dark and cool below, light and warm on top.</summary>
    /// <param name="first">The first vertex of the plant.</param>
    public static void Shade(MeshBuilder mesh, int first, float bottom, float top, Colour light, Colour dark)
    {
        Matrix4x4.Invert(mesh.Transform, out var toPlant);
        foreach (int leaf in mesh.Leaves.Where(index => index >= first).Distinct())
        {
            float height = Vector3.Transform(mesh.Vertices[leaf].Position, toPlant).Y;
            var colour = Vector4.Lerp(dark.ToVector(), light.ToVector(), Noise.Ease((height - bottom) / (top - bottom)));
            mesh.Vertices[leaf] = mesh.Vertices[leaf] with { Colour = colour };
        }
    }

    public static float Spread(Random random, float reach) => (random.NextSingle() * 2 - 1) * reach;

    static Vector3 Spread3(Random random, float reach) => new(Spread(random, reach), Spread(random, reach), Spread(random, reach));
}
