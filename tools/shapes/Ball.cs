namespace Tools;

/// <summary>An egg that stands on its tip.</summary>
sealed class Ball : SolidPart
{
    public Vector3 Size { get; set; } = Vector3.One;
    public int Sides { get; set; } = 8;

    protected override float BuildSolid(MeshBuilder mesh)
    {
        mesh.Ball(new Vector3(0, Size.Y / 2, 0), Size / 2, Sides, Math.Max(3, Sides / 2), Region);
        return Size.Y;
    }
}
