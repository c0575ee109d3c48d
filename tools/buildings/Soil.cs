using static Tools.Colours;

namespace Tools;

/// <summary>A bed of earth in furrows.</summary>
sealed class Soil : ModelPart
{
    public Vector2 Size { get; set; } = new(3.4f, 3.4f);
    public int Furrows { get; set; } = 5;
    public Colour Colour { get; set; } = Hex(0x7A553A);

    protected override float Build(MeshBuilder mesh)
    {
        mesh.Tint = Colour.ToVector();
        mesh.Patch(2, Furrows * 4, (u, v) =>
        {
            float height = 0.14f - 0.07f * MathF.Cos(v * Furrows * MathF.Tau);
            return new Vector3((u - 0.5f) * Size.X, height, (v - 0.5f) * Size.Y);
        }, TrimSheet.Plain.At);
        return 0.18f;
    }
}
