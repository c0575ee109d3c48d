using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Where one can walk in a scene: even cells seen from above, each with the height of its ground, or closed.</summary>
/// <param name="from">The middle of the first cell, as x and z.</param>
/// <param name="heights">Row by row, x running faster than z.</param>
public sealed class PathMap(Vector2 from, float cell, int columns, float[] heights)
{
    /// <summary>The height of a cell where nobody can stand.</summary>
    public const float Closed = float.NaN;

    const int HeadNumbers = 4;

    public Vector2 From { get; } = from;
    public float Cell { get; } = cell;
    public int Columns { get; } = columns;
    public int Rows { get; } = heights.Length / columns;
    public ReadOnlySpan<float> Heights => heights;

    public bool IsOpen(int column, int row) =>
        (uint)column < (uint)Columns && (uint)row < (uint)Rows && !float.IsNaN(heights[row * Columns + column]);

    public (int Column, int Row) CellAt(Vector3 place) =>
        ((int)MathF.Round((place.X - From.X) / Cell), (int)MathF.Round((place.Z - From.Y) / Cell));

    public byte[] ToBytes() => MemoryMarshal.AsBytes<float>([From.X, From.Y, Cell, Columns, .. heights]).ToArray();

    /// <summary>Throws <see cref="InvalidDataException"/> when the bytes are no such map.</summary>
    public static PathMap Read(ReadOnlySpan<byte> bytes)
    {
        var numbers = MemoryMarshal.Cast<byte, float>(bytes);
        int columns = numbers.Length > HeadNumbers ? (int)numbers[3] : 0;
        if (columns < 1 || numbers[2] <= 0 || (numbers.Length - HeadNumbers) % columns != 0 || bytes.Length % sizeof(float) != 0)
            throw new InvalidDataException("This is no map of paths.");
        return new PathMap(new Vector2(numbers[0], numbers[1]), numbers[2], columns, numbers[HeadNumbers..].ToArray());
    }
}
