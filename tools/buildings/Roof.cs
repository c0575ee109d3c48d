using static System.MathF;
using static Tools.Colours;

namespace Tools;

/// <summary>The measures of a curved hip roof; a ridge of length 0 makes a pointed roof.</summary>
sealed record Roof(float Width, float Depth, float Height, float Ridge, float Lift, Vector3 TileColour)
{
    static readonly Vector4 Gold = Opaque(0xE0AE4A);
    static readonly Vector4 RedWood = Opaque(0x9C3526);

    /// <summary>Builds the roof with its eaves at the height <paramref name="eaves"/>.</summary>
    public void Build(MeshBuilder mesh, float eaves, bool top = true)
    {
        var outer = mesh.Transform;
        var tiles = new Vector4(TileColour, 1);
        for (int side = 0; side < 4; side++)
        {
            bool gable = side % 2 == 1;
            float width = gable ? Depth : Width, depth = gable ? Width : Depth;
            float ridge = gable ? 0 : Ridge, reach = gable ? Ridge / 2 : 0;
            mesh.Transform = Matrix4x4.CreateRotationY(side * PI / 2) * Matrix4x4.CreateTranslation(0, eaves, 0) * outer;
            BuildSide(mesh, width / 2, depth / 2, ridge / 2, reach, tiles);
        }

        mesh.Transform = Matrix4x4.CreateTranslation(0, eaves, 0) * outer;
        if (top)
            BuildTop(mesh, tiles.Light(0.82f));
        mesh.Transform = outer;
    }

    /// <summary>One slope facing +Z: <paramref name="reach"/> is where it starts, seen from the middle.</summary>
    void BuildSide(MeshBuilder mesh, float halfWidth, float depth, float halfRidge, float reach, Vector4 tiles)
    {
        Vector3 Slope(float u, float v)
        {
            float x = (2 * u - 1) * float.Lerp(halfRidge, halfWidth, v);
            float corner = Pow(Abs(2 * u - 1), 4) * Pow(Max(0, v), 3) * Lift;
            return new Vector3(x, Height * Pow(Max(0, 1 - v), 1.5f) + corner, float.Lerp(reach, depth, v));
        }
        Vector3 EdgeBelow(float u) => Slope(u, 1) - new Vector3(0, 0.16f, 0.03f);

        mesh.Tint = tiles;
        mesh.Patch(10, 5, Slope, (u, v) => TrimSheet.Tiles.At(Slope(u, v).X / TrimSheet.TilesMetres + 0.5f, v));

        mesh.Tint = RedWood;
        mesh.Patch(10, 1, (u, v) => Vector3.Lerp(Slope(u, 1), EdgeBelow(u), v), TrimSheet.Plain.At);
        mesh.Tint = RedWood.Light(0.75f);
        mesh.Patch(10, 1, (u, v) =>
        {
            var overWall = new Vector3((2 * u - 1) * halfWidth * 0.6f, 0, depth * 0.6f);
            return Vector3.Lerp(EdgeBelow(u), overWall, v);
        }, (u, v) => TrimSheet.Wood.At(u * halfWidth * 2, v));

        // the ridge down the right corner covers the joint of two slopes
        var path = Enumerable.Range(0, 6).Select(i => Slope(1, i / 5f * 1.02f) + new Vector3(0, 0.06f, 0)).ToArray();
        mesh.Tint = tiles.Light(0.82f);
        mesh.Tube(path, [0.12f, 0.09f], 5, TrimSheet.Plain);
        mesh.Tint = Gold;
        mesh.Ball(path[^1] + new Vector3(0, 0.08f, 0), new Vector3(0.1f, 0.14f, 0.1f), 6, 3, TrimSheet.Plain);
    }

    void BuildTop(MeshBuilder mesh, Vector4 dark)
    {
        if (Ridge < 0.1f)
        {
            mesh.Tint = Gold;
            float[] radii = [0.26f, 0.14f, 0.22f, 0.1f, 0.13f, 0.01f];
            var spire = radii.Select((_, i) => new Vector3(0, Height - 0.1f + i * 0.22f, 0));
            mesh.Tube([.. spire], radii, 7, TrimSheet.Plain);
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
