using static Tools.Colours;

namespace Tools;

/// <summary>Bamboo poles with planks round a building site, and the first courses of its walls.</summary>
sealed class Scaffold : ModelPart
{
    static readonly Vector4 Bamboo = Opaque(0xC9B06A), Plank = Opaque(0xA57C50), Wall = Opaque(0xD8CCB6), Timber = Opaque(0x8E5A38);

    public Vector2 Size { get; set; } = new(6, 6);
    public float Height { get; set; } = 3;

    protected override float Build(MeshBuilder mesh)
    {
        float x = Size.X / 2 - 0.2f, z = Size.Y / 2 - 0.2f;
        mesh.Tint = Wall;
        mesh.Box(new Vector3(0, 0.2f, 0), new Vector3(Size.X * 0.7f, 0.4f, Size.Y * 0.7f), TrimSheet.Stone, TrimSheet.StoneMetres);
        mesh.Tint = Timber;
        foreach (int side in new[] { -1, 1 })
        {
            mesh.Box(new Vector3(side * Size.X * 0.27f, 1.1f, Size.Y * 0.2f), new Vector3(0.22f, 1.5f, 0.22f), TrimSheet.Wood);
            mesh.Box(new Vector3(side * Size.X * 0.27f, 0.9f, -Size.Y * 0.2f), new Vector3(0.22f, 1.1f, 0.22f), TrimSheet.Wood);
        }
        var outer = mesh.Transform;
        for (int side = 0; side < 4; side++)
        {
            bool isAcross = side % 2 == 1;
            mesh.Transform = Matrix4x4.CreateRotationY(side * MathF.PI / 2) * outer;
            AddSide(mesh, isAcross ? z : x, isAcross ? x : z, isFront: side == 0);
        }
        mesh.Transform = outer;
        return Height;
    }

    void AddSide(MeshBuilder mesh, float half, float distance, bool isFront)
    {
        int fields = Math.Max(1, (int)MathF.Round(half * 2 / 2.4f));
        mesh.Tint = Bamboo;
        for (int i = 0; i < fields; i++)
        {
            float at = half * (2f * i / fields - 1);
            mesh.Tube([new(at, Height + 0.25f, distance), new(at, 0, distance)], [0.05f], 4, TrimSheet.Plain);
        }
        for (float height = 1.25f; height < Height; height += 1.25f)
            mesh.Tube([new(-half - 0.2f, height, distance + 0.05f), new(half + 0.2f, height + 0.06f, distance + 0.05f)], [0.04f], 4, TrimSheet.Plain);
        if (isFront)
            mesh.Tube([new(-half, 0.2f, distance + 0.1f), new(half * 0.4f, Height, distance + 0.1f)], [0.04f], 4, TrimSheet.Plain);
        mesh.Tint = Plank;
        mesh.Box(new Vector3(0, 1.32f, distance - 0.25f), new Vector3(half * 2, 0.07f, 0.5f), TrimSheet.Wood, TrimSheet.WoodMetres);
    }
}
