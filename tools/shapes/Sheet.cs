using static Tools.Colours;

namespace Tools;

/// <summary>A flat picture, lying or upright, that shows a whole texture of its own.</summary>
sealed class Sheet : ModelPart
{
    public Vector2 Size { get; set; } = Vector2.One;
    public bool Upright { get; set; }
    public Colour Colour { get; set; } = Hex(0xFFFFFF);

    /// <summary>How often the texture repeats each way.</summary>
    public Vector2 Repeat { get; set; } = Vector2.One;

    protected override float Build(MeshBuilder mesh)
    {
        Vector3 right = new(Size.X / 2, 0, 0), up = Upright ? new Vector3(0, Size.Y / 2, 0) : new Vector3(0, 0, -Size.Y / 2);
        var centre = Upright ? up : Vector3.Zero;
        mesh.Tint = Colour.ToVector();
        mesh.Quad(centre - right - up, centre + right - up, centre + right + up, centre - right + up, new Region(0, 0, 1, Repeat.Y), Repeat.X);
        return 0;
    }
}
