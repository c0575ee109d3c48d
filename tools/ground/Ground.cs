using static Tools.Colours;

namespace Tools;

/// <summary>
/// Land seen from above: heights along z, changed by <see cref="GroundShape"/>s. Everything else of its scene that lies or
/// stands on it takes its height from here.
/// </summary>
sealed class Ground : ModelKind
{
    static readonly Vector3 Fresh = Rgb(0x9DB86A), Deep = Rgb(0x6C9152), Dry = Rgb(0xC9BB80), Rock = Rgb(0xA79C8C);

    readonly List<GroundShape> shapes = [];
    float[] linesX = [], linesZ = [], heights = [];

    /// <summary>Corners, as x and z.</summary>
    public Vector2 From { get; set; } = new(-50, -50);

    public Vector2 To { get; set; } = new(50, 50);

    /// <summary>How far its corners are apart.</summary>
    public float Cell { get; set; } = 4;

    /// <summary>Points of z and height, between which it rises and falls evenly.</summary>
    public List<Vector2> Slope { get; set; } = [default];

    /// <summary>Metres that the texture covers.</summary>
    public float Texture { get; set; } = 7;

    /// <summary>A rectangle that another ground fills: its lowest and highest x and z.</summary>
    public Vector4 Hole { get; set; }

    /// <summary>People can stand on it.</summary>
    public bool Solid { get; set; } = true;

    public override void ReadLine(SourceNode line, ContentValues values)
    {
        if (Described<GroundShape>.Read(line, values) is { } shape)
            shapes.Add(shape);
    }

    /// <summary>Works out the heights. Before this there are none.</summary>
    public void Form()
    {
        linesX = Lines(From.X, To.X, shapes.SelectMany(shape => shape.LinesX).Append(Hole.X).Append(Hole.Z));
        linesZ = Lines(From.Y, To.Y, shapes.SelectMany(shape => shape.LinesZ).Append(Hole.Y).Append(Hole.W));
        heights = [.. linesZ.SelectMany(z => linesX.Select(x => shapes.Aggregate(SlopeAt(z), (height, shape) => shape.Change(height, x, z))))];
    }

    public bool Holds(Vector2 place) => place.X >= From.X && place.Y >= From.Y && place.X <= To.X && place.Y <= To.Y;

    /// <summary>The height of the finished mesh, between its corners too.</summary>
    public float HeightAt(float x, float z)
    {
        int column = Find(linesX, x, out float u), row = Find(linesZ, z, out float v), first = row * linesX.Length + column;
        float a = heights[first], b = heights[first + 1], c = heights[first + linesX.Length], d = heights[first + linesX.Length + 1];
        return u + v < 1 ? a + (b - a) * u + (c - a) * v : d + (c - d) * (1 - u) + (b - d) * (1 - v);
    }

    public override MeshBuilder BuildMesh()
    {
        Form();
        var mesh = new MeshBuilder();
        for (int row = 0; row < linesZ.Length; row++)
        {
            for (int column = 0; column < linesX.Length; column++)
            {
                float x = linesX[column], z = linesZ[row], height = heights[row * linesX.Length + column];
                var normal = Vector3.Normalize(new Vector3(HeightAt(x - 1, z) - HeightAt(x + 1, z), 2, HeightAt(x, z - 1) - HeightAt(x, z + 1)));
                mesh.Tint = new Vector4(ColourAt(x, z, normal.Y), 1);
                mesh.Add(new Vector3(-x, height, z), normal with { X = -normal.X }, new Vector2(x, z + height * 1.2f) / Texture); // steep walls would stretch it
            }
        }
        for (int row = 0; row + 1 < linesZ.Length; row++)
        {
            for (int column = 0; column + 1 < linesX.Length; column++)
            {
                if (linesX[column] >= Hole.X && linesX[column + 1] <= Hole.Z && linesZ[row] >= Hole.Y && linesZ[row + 1] <= Hole.W)
                    continue;
                int corner = row * linesX.Length + column, below = corner + linesX.Length;
                mesh.AddTriangle(corner, corner + 1, below);
                mesh.AddTriangle(corner + 1, below + 1, below);
            }
        }
        return mesh;
    }

    public override void WriteTemplate(TemplateText text, MeshBuilder? mesh) => text.Line($"object {text.Name} layer=Ground", () =>
    {
        text.Line($"component MeshView mesh={text.Asset} materials={Materials(mesh!)} castsShadow=no");
        if (Solid)
            text.Line($"component MeshShape mesh={text.Asset}");
        text.OwnLines();
    });

    Vector3 ColourAt(float x, float z, float up)
    {
        float meadow = Noise.Smooth(x * 0.045f + 40, z * 0.045f + 40, 128), patch = Noise.Smooth(x * 0.2f + 80, z * 0.2f + 80, 256);
        // the small patches fade out towards the edge, where a coarser ground may begin
        float inside = MathF.Min(MathF.Min(x - From.X, To.X - x), MathF.Min(z - From.Y, To.Y - z));
        patch *= Cell > 6 ? 0 : Noise.Ease(inside / 16);
        var grass = Vector3.Lerp(Vector3.Lerp(Fresh, Deep, meadow), Dry, Noise.Ease(patch * 2 - 1.1f) * 0.6f);
        return Vector3.Lerp(Rock, grass, Noise.Ease((up - 0.62f) * 4));
    }

    float SlopeAt(float z)
    {
        int next = Slope.FindIndex(point => point.X >= z);
        if (next <= 0)
            return Slope[next < 0 ? ^1 : 0].Y;
        var (before, after) = (Slope[next - 1], Slope[next]);
        return float.Lerp(before.Y, after.Y, (z - before.X) / (after.X - before.X));
    }

    /// <summary>Even steps, and the edges of the shapes; lines too near to an edge are left out.</summary>
    float[] Lines(float from, float to, IEnumerable<float> edges)
    {
        var lines = edges.Where(edge => edge > from && edge < to).Append(from).Append(to).Distinct().ToList();
        int count = Math.Max(1, (int)MathF.Ceiling((to - from) / Cell));
        for (int i = 1; i < count; i++)
        {
            float line = float.Lerp(from, to, (float)i / count);
            if (lines.TrueForAll(edge => MathF.Abs(edge - line) > Cell * 0.4f))
                lines.Add(line);
        }
        return [.. lines.Order()];
    }

    static int Find(float[] lines, float at, out float part)
    {
        int index = Math.Clamp(Array.FindLastIndex(lines, line => line <= at), 0, lines.Length - 2);
        part = Math.Clamp((at - lines[index]) / (lines[index + 1] - lines[index]), 0, 1);
        return index;
    }
}
