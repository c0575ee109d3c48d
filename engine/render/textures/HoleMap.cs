namespace Engine;

/// <summary>
/// Where a texture has clear places, as a rough grid. Leaves and walls may be painted on one sheet, and leaving out clear
/// pixels costs much, so it is done only for models that show some.
/// </summary>
sealed class HoleMap
{
    const int Size = 64, ClearBelow = 100;

    readonly bool[] cells = new bool[Size * Size];

    public HoleMap(int width, int height, ReadOnlySpan<Colour32> pixels)
    {
        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                if (pixels[y * width + x].A >= ClearBelow)
                    continue;
                cells[y * Size / height * Size + x * Size / width] = true;
                IsEmpty = false;
            }
        }
    }

    public bool IsEmpty { get; } = true;

    /// <summary>Whether any triangle of a part shows a clear place.</summary>
    public bool IsSeenBy(Mesh mesh, MeshPart part)
    {
        if (IsEmpty)
            return false;
        var vertices = mesh.Vertices;
        var indices = mesh.Indices.Slice(part.FirstIndex, part.IndexCount);
        for (int i = 0; i + 2 < indices.Length; i += 3)
        {
            Vector2 a = vertices[indices[i]].Uv, b = vertices[indices[i + 1]].Uv, c = vertices[indices[i + 2]].Uv;
            if (Meets(Vector2.Min(a, Vector2.Min(b, c)), Vector2.Max(a, Vector2.Max(b, c))))
                return true;
        }
        return false;
    }

    bool Meets(Vector2 from, Vector2 to)
    {
        // a triangle that ends where a clear place begins doesn't show it
        int left = Cell(from.X + 0.01f), bottom = Cell(from.Y + 0.01f);
        int right = Math.Min(Cell(to.X - 0.01f), left + Size - 1), top = Math.Min(Cell(to.Y - 0.01f), bottom + Size - 1);
        for (int y = bottom; y <= top; y++)
        {
            for (int x = left; x <= right; x++)
            {
                if (cells[(y & Size - 1) * Size + (x & Size - 1)])
                    return true;
            }
        }
        return false;
    }

    static int Cell(float place) => (int)MathF.Floor(place * Size);
}
