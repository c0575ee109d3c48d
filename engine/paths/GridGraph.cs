using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The ground of a scene as units walk on it: a map, and what stands on it at the moment.</summary>
public sealed class GridGraph
{
    const int FarthestCell = 40;
    const float Diagonal = 1.41421356f;

    /// <summary>Above 1 the search prefers the one of many equal ways that is nearly done, and may miss the shortest by as much.</summary>
    const float Eagerness = 1.02f;

    readonly int columns, rows;
    readonly byte[] obstacles; // how many things close a cell; the map itself is one
    readonly int[] regions, cameFrom, seenIn;
    readonly float[] costs;
    readonly PriorityQueue<int, float> open = new();
    readonly Stack<int> flood = [];
    readonly List<int> found = [];
    int search, start, goal, goalColumn, goalRow;
    bool hasChanged = true;

    public GridGraph(PathMap map)
    {
        Map = map;
        (columns, rows) = (map.Columns, map.Rows);
        int count = columns * rows;
        (obstacles, regions, cameFrom, seenIn, costs) = (new byte[count], new int[count], new int[count], new int[count], new float[count]);
        for (int cell = 0; cell < count; cell++)
            obstacles[cell] = (byte)(map.IsOpen(cell % columns, cell / columns) ? 0 : 1);
        foreach (var obstacle in DynamicObstacle.All)
            Close(obstacle.Closed, 1);
    }

    public PathMap Map { get; }

    /// <summary>How many cells all searches have walked through.</summary>
    internal long Steps { get; private set; }

    /// <summary>A search has begun that still can go on: the ground is as it was.</summary>
    internal bool IsSearching { get => field && !hasChanged; private set; }

    /// <summary>The goal cannot be reached; the end is as near to it as one can get.</summary>
    internal bool IsPartial { get; private set; }

    public bool IsOpen(int column, int row) =>
        (uint)column < (uint)columns && (uint)row < (uint)rows && obstacles[row * columns + column] == 0;

    /// <summary>The middle of a cell, on its ground.</summary>
    public Vector3 PlaceOf(int cell) =>
        new(Map.From.X + cell % columns * Map.Cell, Map.Heights[cell], Map.From.Y + cell / columns * Map.Cell);

    /// <summary>−1 beside the map.</summary>
    internal int CellAt(Vector3 place)
    {
        var (column, row) = Map.CellAt(place);
        return (uint)column < columns && (uint)row < rows ? row * columns + column : -1;
    }

    /// <summary>No number where nobody can stand.</summary>
    internal float HeightAt(Vector3 place) => CellAt(place) is >= 0 and var cell ? Map.Heights[cell] : float.NaN;

    /// <summary>The ground below a place, between the heights of the four cells around it. No number where one of them has none.</summary>
    public float GroundAt(Vector3 place)
    {
        float x = (place.X - Map.From.X) / Map.Cell, z = (place.Z - Map.From.Y) / Map.Cell;
        int column = (int)MathF.Floor(x), row = (int)MathF.Floor(z);
        if (column < 0 || row < 0 || column >= columns - 1 || row >= rows - 1)
            return float.NaN;
        int cell = row * columns + column;
        float near = float.Lerp(Map.Heights[cell], Map.Heights[cell + 1], x - column);
        return float.Lerp(near, float.Lerp(Map.Heights[cell + columns], Map.Heights[cell + columns + 1], x - column), z - row);
    }

    /// <summary>Whether one can walk straight from place to place.</summary>
    public bool IsOpenBetween(Vector3 from, Vector3 to) => CellAt(from) is >= 0 and var start && CellAt(to) is >= 0 and var end
        && IsOpen(end % columns, end / columns) && IsStraight(start, end);

    /// <summary>Puts an obstacle on the ground (1) or takes one away (−1).</summary>
    internal void Close(Bounds? bounds, int change)
    {
        if (bounds is not { } area)
            return;
        var (first, last) = (Map.CellAt(area.Min), Map.CellAt(area.Max));
        for (int row = Math.Max(first.Row, 0); row <= Math.Min(last.Row, rows - 1); row++)
        {
            for (int column = Math.Max(first.Column, 0); column <= Math.Min(last.Column, columns - 1); column++)
                obstacles[row * columns + column] = (byte)(obstacles[row * columns + column] + change);
        }
        hasChanged = true;
    }

    /// <summary>Begins a search. False when nobody can stand near one of the places.</summary>
    internal bool Begin(Vector3 from, Vector3 to)
    {
        IsSearching = IsPartial = false;
        if (hasChanged)
            NumberRegions();
        (start, goal) = (Nearest(from, 0), Nearest(to, 0));
        if (start < 0 || goal < 0)
            return false;
        if (regions[goal] != regions[start])
        {
            IsPartial = true;
            goal = Nearest(to, regions[start]);
        }
        if (goal < 0)
            return false;
        (goalColumn, goalRow) = (goal % columns, goal / columns);
        search++;
        open.Clear();
        Reach(start, start % columns, start / columns, start, 0);
        return IsSearching = true;
    }

    /// <summary>Goes on until all searches together have walked through so many cells.</summary>
    /// <returns>The cells from start to end, in a list that the next search uses again; nothing when it has not come to its end.</returns>
    internal List<int>? GoOn(long most)
    {
        while (open.TryPeek(out int cell, out float estimate) && cell != goal)
        {
            if (Steps >= most)
                return null;
            open.Dequeue();
            int column = cell % columns, row = cell / columns;
            // a cell is queued again whenever a shorter way to it is found; the older entries are passed over
            if (estimate > costs[cell] + Estimate(column, row) + 0.001f)
                continue;
            Steps++;
            float straight = costs[cell] + 1, diagonal = costs[cell] + Diagonal;
            bool isOpenBefore = IsOpen(column - 1, row), isOpenBehind = IsOpen(column + 1, row);
            for (int z = -1; z <= 1; z++)
            {
                // a diagonal step needs both cells beside it
                int next = cell + z * columns;
                if (z != 0 && !IsOpen(column, row + z))
                    continue;
                if (isOpenBefore && (z == 0 || obstacles[next - 1] == 0))
                    Try(next - 1, column - 1, row + z, cell, z == 0 ? straight : diagonal);
                if (z != 0)
                    Try(next, column, row + z, cell, straight);
                if (isOpenBehind && (z == 0 || obstacles[next + 1] == 0))
                    Try(next + 1, column + 1, row + z, cell, z == 0 ? straight : diagonal);
            }
        }
        IsSearching = false;
        found.Clear();
        found.Add(goal);
        while (found[^1] != start)
            found.Add(cameFrom[found[^1]]);
        found.Reverse();
        return found;
    }

    /// <summary>Whether one can walk straight from cell to cell.</summary>
    internal bool IsStraight(int from, int to)
    {
        int x = from % columns, z = from / columns, dx = to % columns - x, dz = to / columns - z;
        int steps = Math.Max(Math.Abs(dx), Math.Abs(dz)) * 2;
        var (beforeX, beforeZ) = (x, z);
        for (int i = 1; i <= steps; i++)
        {
            int nextX = x + (int)MathF.Round((float)dx * i / steps), nextZ = z + (int)MathF.Round((float)dz * i / steps);
            // not between two obstacles that touch at their corners
            if (!IsOpen(nextX, nextZ) || !IsOpen(beforeX, nextZ) || !IsOpen(nextX, beforeZ))
                return false;
            (beforeX, beforeZ) = (nextX, nextZ);
        }
        return true;
    }

    /// <summary>The open cell next to a place, of one region or (0) of any; −1 when there is none around.</summary>
    int Nearest(Vector3 place, int region)
    {
        var (column, row) = Map.CellAt(place);
        int best = -1, bestDistance = int.MaxValue;
        for (int ring = 0; ring <= FarthestCell && ring * ring < bestDistance; ring++)
        {
            for (int z = -ring; z <= ring; z++)
            {
                for (int x = -ring; x <= ring; x += Math.Abs(z) == ring ? 1 : Math.Max(ring * 2, 1))
                {
                    int distance = x * x + z * z, cell = (row + z) * columns + column + x;
                    if (distance < bestDistance && IsOpen(column + x, row + z) && (region == 0 || regions[cell] == region))
                        (best, bestDistance) = (cell, distance);
                }
            }
        }
        return best;
    }

    void Try(int next, int column, int row, int from, float cost)
    {
        if (seenIn[next] != search || cost < costs[next])
            Reach(next, column, row, from, cost);
    }

    void Reach(int cell, int column, int row, int from, float cost)
    {
        (seenIn[cell], cameFrom[cell], costs[cell]) = (search, from, cost);
        open.Enqueue(cell, cost + Estimate(column, row));
    }

    float Estimate(int column, int row)
    {
        int x = Math.Abs(column - goalColumn), z = Math.Abs(row - goalRow);
        return Eagerness * (Math.Max(x, z) + (Diagonal - 1) * Math.Min(x, z));
    }

    /// <summary>Cells with one number can reach each other, so no search ever looks everywhere for a way that is not there.</summary>
    void NumberRegions()
    {
        hasChanged = false;
        Array.Clear(regions);
        int number = 0;
        for (int first = 0; first < regions.Length; first++)
        {
            if (regions[first] != 0 || !IsOpen(first % columns, first / columns))
                continue;
            number++;
            flood.Push(first);
            while (flood.TryPop(out int cell))
            {
                int column = cell % columns, row = cell / columns;
                if (!IsOpen(column, row) || regions[cell] != 0)
                    continue;
                regions[cell] = number;
                if (column > 0)
                    flood.Push(cell - 1);
                if (column < columns - 1)
                    flood.Push(cell + 1);
                if (row > 0)
                    flood.Push(cell - columns);
                if (row < rows - 1)
                    flood.Push(cell + columns);
            }
        }
    }
}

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
