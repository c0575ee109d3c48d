using static Tools.Colours;

namespace Tools;

/// <summary>Something flat that covers the ground without an edge of its own.</summary>
sealed class Patch : ModelPart
{
    public PatchKind Kind { get; set; }
    public Vector2 Size { get; set; } = new(4, 4);
    public float Lift { get; set; } = 0.03f;
    public Colour Colour { get; set; } = Hex(0xFFFFFF);

    protected override float Build(MeshBuilder mesh)
    {
        var texture = Kind switch
        {
            PatchKind.Yard => LeafSheet.Yard, PatchKind.Petals => LeafSheet.Petals, PatchKind.Blooms => LeafSheet.Blooms,
            PatchKind.Clover => LeafSheet.Clover,
            PatchKind.Pool => LeafSheet.Pool, _ => LeafSheet.Lotus,
        };
        float x = Size.X / 2, z = Size.Y / 2;
        mesh.Tint = Colour.ToVector();
        mesh.Ribbon(new(-x, Lift, -z), new(-x, Lift, z), new(x, Lift, z), new(x, Lift, -z), texture, 1);
        return 0;
    }
}

enum PatchKind { Yard, Petals, Lotus, Blooms, Clover, Pool }
