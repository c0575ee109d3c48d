using static Tools.Colours;

namespace Tools;

/// <summary>A paved or trodden way with ragged edges along a line of points.</summary>
sealed class Road : ModelPart
{
    const float Step = 2.4f;

    /// <summary>Points as x and z.</summary>
    public List<Vector2> Path { get; set; } = [];

    public float Width { get; set; } = 3.2f;

    /// <summary>Earth instead of stone.</summary>
    public bool Dirt { get; set; }

    /// <summary>Above the ground. Where ways cross, one must lie higher.</summary>
    public float Lift { get; set; } = 0.01f;

    public Colour Colour { get; set; } = Hex(0xD8CAB0);

    protected override float Build(MeshBuilder mesh)
    {
        if (Path.Count < 2)
            return 0;
        var texture = Dirt ? LeafSheet.Dirt : LeafSheet.Paving;
        float metres = Dirt ? LeafSheet.DirtMetres : LeafSheet.PavingMetres;
        float row = MathF.Min((Dirt ? LeafSheet.DirtDepth : LeafSheet.PavingDepth) / 4, Width / 3);
        var line = Smooth();

        // the edges of the texture are used once on each side, the rows between them as often as needed
        int pairs = Dirt ? 1 : Math.Max(1, (int)MathF.Round((Width / row - 2) / 2));
        float half = Width / 2, inner = (Width - 2 * row) / pairs;
        mesh.Tint = Colour.ToVector();
        Strip(-half, -half + row, texture with { Height = texture.Height / 4 });
        for (int i = 0; i < pairs; i++)
            Strip(-half + row + i * inner, -half + row + (i + 1) * inner, texture with { Top = texture.Top + texture.Height / 4, Height = texture.Height / 2 });
        Strip(half - row, half, texture with { Top = texture.Top + texture.Height * 0.75f, Height = texture.Height / 4 });
        return 0;

        void Strip(float from, float to, Region region)
        {
            float along = 0;
            for (int i = 0; i + 1 < line.Count; i++)
            {
                float length = Vector2.Distance(line[i], line[i + 1]);
                var here = region with { Left = along / metres % 1 };
                mesh.Ribbon(Place(i, from), Place(i, to), Place(i + 1, to), Place(i + 1, from), here, length / metres);
                along += length;
            }
        }

        Vector3 Place(int index, float aside)
        {
            var ahead = Vector2.Normalize(line[Math.Min(index + 1, line.Count - 1)] - line[Math.Max(index - 1, 0)]);
            var place = line[index] + new Vector2(ahead.Y, -ahead.X) * aside;
            return new Vector3(-place.X, Lift, place.Y);
        }
    }

    /// <summary>A curve through the points in even steps, so that it can follow the ground.</summary>
    List<Vector2> Smooth()
    {
        var line = new List<Vector2>();
        for (int i = 0; i + 1 < Path.Count; i++)
        {
            Vector2 a = Path[Math.Max(i - 1, 0)], b = Path[i], c = Path[i + 1], d = Path[Math.Min(i + 2, Path.Count - 1)];
            int steps = Math.Max(1, (int)MathF.Round(Vector2.Distance(b, c) / Step));
            for (int step = i == 0 ? 0 : 1; step <= steps; step++)
            {
                float t = (float)step / steps;
                line.Add(0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t));
            }
        }
        return line;
    }
}
