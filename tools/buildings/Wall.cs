using static Tools.Colours;

namespace Tools;

/// <summary>A plastered garden wall under a small roof of tiles.</summary>
sealed class Wall : ModelPart
{
    public float Length { get; set; } = 2;
    public float Height { get; set; } = 1.9f;
    public Colour Plaster { get; set; } = Hex(0xF1E6D2);
    public Colour Stone { get; set; } = Hex(0xC8C1B2);
    public Colour Tiles { get; set; } = Hex(0x5F7486);

    protected override float Build(MeshBuilder mesh)
    {
        float body = Height - 0.44f;
        mesh.Tint = Stone.ToVector();
        mesh.Box(new Vector3(0, 0.22f, 0), new Vector3(Length, 0.44f, 0.6f), TrimSheet.Stone, TrimSheet.StoneMetres);
        mesh.Tint = Plaster.ToVector();
        mesh.Box(new Vector3(0, 0.44f + body / 2, 0), new Vector3(Length, body, 0.42f), TrimSheet.Plaster, TrimSheet.PlasterMetres);
        mesh.Tint = Tiles.ToVector();
        foreach (int side in new[] { -1, 1 })
        {
            float left = -side * Length / 2, right = side * Length / 2;
            Vector3 eaveLeft = new(left, Height - 0.02f, side * 0.5f), eaveRight = new(right, Height - 0.02f, side * 0.5f);
            Vector3 ridgeLeft = new(left, Height + 0.38f, 0), ridgeRight = new(right, Height + 0.38f, 0);
            mesh.Quad(eaveLeft, eaveRight, ridgeRight, ridgeLeft, TrimSheet.Tiles, Length / TrimSheet.TilesMetres);
            mesh.Quad(new(left, Height - 0.1f, side * 0.2f), new(right, Height - 0.1f, side * 0.2f), eaveRight, eaveLeft, TrimSheet.Plain);
        }
        mesh.Tint = Tiles.ToVector().Light(0.8f);
        mesh.Tube([new(-Length / 2, Height + 0.4f, 0), new(Length / 2, Height + 0.4f, 0)], [0.1f], 5, TrimSheet.Plain);
        return Height;
    }
}
