using static Tools.Colours;

namespace Tools;

/// <summary>Walls, the gate, lanterns, the incense burner and farm plots.</summary>
static class Props
{
    static readonly Vector4 Plaster = Opaque(0xF1E6D2);
    static readonly Vector4 Stone = Opaque(0xC8C1B2);
    static readonly Vector4 Tiles = Opaque(0x5F7486);
    static readonly Vector4 Bronze = Opaque(0xB08A45);

    public static MeshBuilder Wall(float length)
    {
        var mesh = new MeshBuilder();
        mesh.Tint = Stone;
        mesh.Box(new Vector3(0, 0.22f, 0), new Vector3(length, 0.44f, 0.6f), TrimSheet.Stone, TrimSheet.StoneMetres);
        mesh.Tint = Plaster;
        mesh.Box(new Vector3(0, 1.15f, 0), new Vector3(length, 1.5f, 0.42f), TrimSheet.Plaster, TrimSheet.PlasterMetres);
        mesh.Tint = Tiles;
        foreach (int side in new[] { -1, 1 })
        {
            float left = -side * length / 2, right = side * length / 2;
            Vector3 eaveLeft = new(left, 1.88f, side * 0.5f), eaveRight = new(right, 1.88f, side * 0.5f);
            Vector3 ridgeLeft = new(left, 2.28f, 0), ridgeRight = new(right, 2.28f, 0);
            mesh.Quad(eaveLeft, eaveRight, ridgeRight, ridgeLeft, TrimSheet.Tiles, length / TrimSheet.TilesMetres);
            mesh.Quad(new(left, 1.82f, side * 0.2f), new(right, 1.82f, side * 0.2f), eaveRight, eaveLeft, TrimSheet.Plain);
        }
        mesh.Tint = Tiles.Light(0.8f);
        mesh.Tube([new(-length / 2, 2.3f, 0), new(length / 2, 2.3f, 0)], [0.1f], 6, TrimSheet.Plain);
        return mesh;
    }

    /// <summary>The post that joins walls at a corner.</summary>
    public static MeshBuilder WallCorner()
    {
        var mesh = new MeshBuilder();
        mesh.Tint = Stone;
        mesh.Box(new Vector3(0, 0.3f, 0), new Vector3(0.9f, 0.6f, 0.9f), TrimSheet.Stone, TrimSheet.StoneMetres);
        mesh.Tint = Plaster;
        mesh.Box(new Vector3(0, 1.35f, 0), new Vector3(0.7f, 1.5f, 0.7f), TrimSheet.Plaster, TrimSheet.PlasterMetres);
        new Roof(1.4f, 1.4f, 0.6f, 0, 0.15f, Rgb(0x5F7486)).Build(mesh, 2.1f, top: false);
        return mesh;
    }

    public static MeshBuilder Gate(float width, Vector3 roofColour)
    {
        var mesh = new MeshBuilder();
        foreach (int side in new[] { -1, 1 })
            Buildings.Column(mesh, new Vector3(side * width / 2, 0, 0), 3.2f, 0.2f);
        mesh.Tint = Vector4.One;
        mesh.Box(new Vector3(0, 2.9f, 0), new Vector3(width + 0.8f, 0.4f, 0.3f), TrimSheet.Beam, TrimSheet.BeamMetres);
        mesh.Box(new Vector3(0, 2.3f, 0), new Vector3(width, 0.2f, 0.2f), TrimSheet.Beam, TrimSheet.BeamMetres);
        mesh.Tint = Opaque(0xE0AE4A);
        mesh.Box(new Vector3(0, 2.62f, 0.14f), new Vector3(1.8f, 0.7f, 0.12f), TrimSheet.Plain);
        mesh.Tint = Opaque(0x2E4668);
        mesh.Box(new Vector3(0, 2.62f, 0.16f), new Vector3(1.66f, 0.56f, 0.12f), TrimSheet.Plain);
        new Roof(width + 2.2f, 2.2f, 0.95f, width * 0.8f, 0.45f, roofColour).Build(mesh, 3.15f);
        return mesh;
    }

    public static MeshBuilder Lantern()
    {
        var mesh = new MeshBuilder();
        mesh.Tint = Stone;
        mesh.Box(new Vector3(0, 0.1f, 0), new Vector3(0.52f, 0.2f, 0.52f), TrimSheet.Plain, 1, 0.85f);
        mesh.Box(new Vector3(0, 0.5f, 0), new Vector3(0.2f, 0.7f, 0.2f), TrimSheet.Plain, 1, 0.8f);
        mesh.Box(new Vector3(0, 0.88f, 0), new Vector3(0.44f, 0.1f, 0.44f), TrimSheet.Plain);
        mesh.Tint = Clear(0xFFD27A); // glows
        mesh.Box(new Vector3(0, 1.08f, 0), new Vector3(0.3f, 0.32f, 0.3f), TrimSheet.Plain);
        mesh.Tint = Stone.Light(0.85f);
        mesh.Box(new Vector3(0, 1.28f, 0), new Vector3(0.66f, 0.1f, 0.66f), TrimSheet.Plain, 1, 0.85f);
        mesh.Box(new Vector3(0, 1.42f, 0), new Vector3(0.5f, 0.2f, 0.5f), TrimSheet.Plain, 1, 0.25f);
        return mesh;
    }

    public static MeshBuilder IncenseBurner()
    {
        var mesh = new MeshBuilder();
        mesh.Tint = Bronze;
        float[] radii = [0.6f, 0.62f, 0.5f, 0.66f, 0.6f, 0.3f];
        float[] heights = [1.2f, 1.14f, 1.04f, 0.8f, 0.5f, 0.3f];
        mesh.Tube([.. heights.Select(y => new Vector3(0, y, 0))], radii, 12, TrimSheet.Plain);
        for (int leg = 0; leg < 3; leg++)
        {
            var (sin, cos) = MathF.SinCos(leg * MathF.Tau / 3);
            mesh.Tube([new(cos * 0.36f, 0.45f, sin * 0.36f), new(cos * 0.48f, 0, sin * 0.48f)], [0.09f], 5, TrimSheet.Plain);
        }
        mesh.Tint = Opaque(0x4A3B30); // ash
        mesh.Ball(new Vector3(0, 1.17f, 0), new Vector3(0.6f, 0.05f, 0.6f), 10, 3, TrimSheet.Plain);
        return mesh;
    }

    public static MeshBuilder FarmPlot()
    {
        var mesh = new MeshBuilder();
        mesh.Tint = Opaque(0xA67C4E);
        foreach (int side in new[] { -1, 1 })
        {
            mesh.Box(new Vector3(side * 1.95f, 0.14f, 0), new Vector3(0.12f, 0.28f, 4), TrimSheet.Wood, TrimSheet.WoodMetres);
            mesh.Box(new Vector3(0, 0.14f, side * 1.95f), new Vector3(4, 0.28f, 0.12f), TrimSheet.Wood, TrimSheet.WoodMetres);
        }
        mesh.Tint = Opaque(0x7A553A);
        const int furrows = 5;
        mesh.Patch(2, furrows * 4, (u, v) =>
        {
            float height = 0.14f - 0.07f * MathF.Cos(v * furrows * MathF.Tau);
            return new Vector3(u * 3.8f - 1.9f, height, v * 3.8f - 1.9f);
        }, TrimSheet.Plain.At);
        for (int row = 0; row < furrows; row++)
        {
            for (int plant = 0; plant < 6; plant++)
            {
                var place = new Vector3(plant * 0.62f - 1.55f, 0.2f, (row + 0.5f) * 0.76f - 1.9f);
                Plants.Tuft(mesh, place, 0.3f, Rgb(0x8CC152), turn: plant + row);
            }
        }
        return mesh;
    }
}
