using static System.MathF;
using static Tools.Colours;

namespace Tools;

/// <summary>A curved tiled hip roof; without a ridge it is pointed.</summary>
sealed class Roof : ModelPart
{
    static readonly Vector4 Gold = Opaque(0xE0AE4A), RedWood = Opaque(0x9C3526);

    /// <summary>From eave to eave.</summary>
    public Vector2 Size { get; set; } = new(7, 6);

    public float Height { get; set; } = 2;

    /// <summary>The length of the ridge.</summary>
    public float Ridge { get; set; }

    /// <summary>How far the corners curve upwards.</summary>
    public float Lift { get; set; } = 0.6f;

    public Colour Colour { get; set; } = Hex(0x62809A);

    /// <summary>No for a roof that another storey stands on.</summary>
    public bool Top { get; set; } = true;

    /// <summary>Where a storey on top of it begins.</summary>
    public float Next { get; set; } = 0.5f;

    protected override float Build(MeshBuilder mesh)
    {
        var outer = mesh.Transform;
        var tiles = Colour.ToVector();
        for (int side = 0; side < 4; side++)
        {
            bool gable = side % 2 == 1;
            float width = gable ? Size.Y : Size.X, depth = gable ? Size.X : Size.Y;
            float ridge = gable ? 0 : Ridge, reach = gable ? Ridge / 2 : 0;
            mesh.Transform = Matrix4x4.CreateRotationY(side * PI / 2) * outer;
            AddSide(mesh, width / 2, depth / 2, ridge / 2, reach, tiles);
        }
        mesh.Transform = outer;
        if (Top)
            AddTop(mesh, tiles.Light(0.82f));
        return Top ? Height : Next;
    }

    /// <summary>One slope facing +Z: <paramref name="reach"/> is where it starts, seen from the middle.</summary>
    void AddSide(MeshBuilder mesh, float halfWidth, float depth, float halfRidge, float reach, Vector4 tiles)
    {
        Vector3 Slope(float u, float v)
        {
            float x = (2 * u - 1) * float.Lerp(halfRidge, halfWidth, v);
            float corner = Pow(Abs(2 * u - 1), 4) * Pow(Max(0, v), 3) * Lift;
            return new Vector3(x, Height * Pow(Max(0, 1 - v), 1.5f) + corner, float.Lerp(reach, depth, v));
        }
        Vector3 EdgeBelow(float u) => Slope(u, 1) - new Vector3(0, 0.16f, 0.03f);

        int columns = halfWidth > 2 ? 10 : 6;
        mesh.Tint = tiles;
        mesh.Patch(columns, 4, Slope, (u, v) => TrimSheet.Tiles.At(Slope(u, v).X / TrimSheet.TilesMetres + 0.5f, v));

        mesh.Tint = RedWood;
        mesh.Patch(columns, 1, (u, v) => Vector3.Lerp(Slope(u, 1), EdgeBelow(u), v), TrimSheet.Plain.At);
        mesh.Tint = RedWood.Light(0.75f);
        mesh.Patch(columns / 2, 1, (u, v) =>
        {
            var overWall = new Vector3((2 * u - 1) * halfWidth * 0.6f, 0, depth * 0.6f);
            return Vector3.Lerp(EdgeBelow(u), overWall, v);
        }, (u, v) => TrimSheet.Wood.At(u * halfWidth * 2, v));

        // the ridge down the right corner covers the joint of two slopes
        var path = Enumerable.Range(0, 5).Select(i => Slope(1, i / 4f * 1.02f) + new Vector3(0, 0.06f, 0)).ToArray();
        mesh.Tint = tiles.Light(0.82f);
        mesh.Tube(path, [0.12f, 0.09f], 4, TrimSheet.Plain);
        mesh.Tint = Gold;
        mesh.Ball(path[^1] + new Vector3(0, 0.08f, 0), new Vector3(0.1f, 0.14f, 0.1f), 5, 2, TrimSheet.Plain);
    }

    void AddTop(MeshBuilder mesh, Vector4 dark)
    {
        if (Ridge < 0.1f)
        {
            mesh.Tint = Gold;
            float[] radii = [0.26f, 0.14f, 0.22f, 0.1f, 0.13f, 0.01f];
            var spire = radii.Select((_, i) => new Vector3(0, Height - 0.1f + i * 0.22f, 0));
            mesh.Tube([.. spire], radii, 6, TrimSheet.Plain);
            return;
        }
        mesh.Tint = dark;
        mesh.Box(new Vector3(0, Height + 0.1f, 0), new Vector3(Ridge + 0.3f, 0.36f, 0.24f), TrimSheet.Plain);
        foreach (int end in new[] { -1, 1 })
        {
            Vector3 At(float beyond, float above) => new(end * (Ridge / 2 + beyond), Height + above, 0);

            // upturned ends, like a swallow's tail
            mesh.Tint = dark;
            mesh.Tube([At(0, 0.2f), At(0.25f, 0.36f), At(0.34f, 0.7f), At(0.16f, 0.88f)], [0.15f, 0.04f], 5, TrimSheet.Plain);
            mesh.Tint = Gold;
            mesh.Ball(At(-0.1f, 0.36f), new Vector3(0.12f), 6, 3, TrimSheet.Plain);
        }
    }
}
