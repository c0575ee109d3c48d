namespace Tools;

/// <summary>A box that may be narrower at its top.</summary>
sealed class Box : SolidPart
{
    public Vector3 Size { get; set; } = Vector3.One;

    /// <summary>The width of the top as a part of the base's.</summary>
    public float Taper { get; set; } = 1;

    protected override float BuildSolid(MeshBuilder mesh)
    {
        mesh.Box(new Vector3(0, Size.Y / 2, 0), Size, Region, Metres, Taper);
        return Size.Y;
    }
}
