using static Tools.Colours;

namespace Tools;

/// <summary>A round wooden column on a stone foot.</summary>
sealed class Column : ModelPart
{
    public float Height { get; set; } = 2.4f;
    public float Radius { get; set; } = 0.13f;
    public Colour Colour { get; set; } = Hex(0xB23A2A);

    protected override float Build(MeshBuilder mesh)
    {
        Add(mesh, default, Height, Radius, Colour);
        return 0;
    }

    public static void Add(MeshBuilder mesh, Vector3 foot, float height, float radius, Colour colour)
    {
        mesh.Tint = colour.ToVector();
        mesh.Tube([foot + new Vector3(0, height, 0), foot], [radius], 6, TrimSheet.Plain);
        mesh.Tint = Opaque(0xBDB5A6);
        mesh.Box(foot + new Vector3(0, 0.07f, 0), new Vector3(radius * 3, 0.14f, radius * 3), TrimSheet.Plain);
    }
}
