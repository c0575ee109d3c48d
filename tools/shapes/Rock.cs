namespace Tools;

/// <summary>A boulder with facets; its foot sinks into the ground.</summary>
sealed class Rock : SolidPart
{
    public Vector3 Size { get; set; } = new(1.4f, 1, 1.2f);
    public int Seed { get; set; } = 1;

    protected override float BuildSolid(MeshBuilder mesh)
    {
        const int sides = 7, rows = 4;
        int first = mesh.Vertices.Count;
        mesh.Ball(new Vector3(0, Size.Y * 0.3f, 0), Size / 2 * new Vector3(1, 1.4f, 1), sides, rows, TrimSheet.Plain, Bump);
        Facets.Cut(mesh, first);
        var tint = mesh.Tint;
        // lighter where the sun falls, mossy at the foot
        mesh.Recolour(vertex =>
        {
            float up = Noise.Ease(0.5f + 0.5f * vertex.Normal.Y);
            return tint.AsVector3() * (0.72f + 0.36f * up);
        }, first);
        return Size.Y;

        float Bump(float u, float v)
        {
            if (v is < 0.05f or > 0.95f)
                return 0.92f;
            int column = (int)MathF.Round(u * sides) % sides, row = (int)MathF.Round(v * rows);
            return 0.78f + 0.42f * Noise.Cell(column + Seed * 13, row + Seed * 7);
        }
    }
}
