namespace Tools;

/// <summary>A bunch of pointed crystals, some leaning outwards.</summary>
sealed class Crystal : SolidPart
{
    public float Height { get; set; } = 1.2f;
    public int Count { get; set; } = 4;

    protected override float BuildSolid(MeshBuilder mesh)
    {
        int first = mesh.Vertices.Count;
        for (int i = 0; i < Count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            float height = Height * (i == 0 ? 1 : 0.45f + 0.3f * Noise.Cell(i, 5)), lean = i == 0 ? 0.06f : 0.45f;
            var root = new Vector3(cos, 0, sin) * (i == 0 ? 0 : height * 0.22f);
            var tip = root + new Vector3(cos * lean, 1, sin * lean) * height;
            mesh.Tube([tip, Vector3.Lerp(root, tip, 0.72f), root], [0.01f, height * 0.16f, height * 0.13f], 5, TrimSheet.Plain);
        }
        Facets.Cut(mesh, first);
        var tint = mesh.Tint.AsVector3();
        mesh.Recolour(vertex => tint * (0.7f + 0.45f * Noise.Ease(0.5f + 0.4f * vertex.Normal.Y + 0.4f * vertex.Normal.X)), first);
        return Height;
    }
}
