namespace Engine;

/// <summary>The ground of a scene as units walk on it: a map, and what stands on it at the moment.</summary>
public sealed class GridGraph
{
    const int FarthestCell = 40;
    const float Diagonal = 1.41421356f;

    /// <summary>Above 1 the search prefers the one of many equal ways that is nearly done, and may miss the shortest by as much.</summary>
    const float Eagerness = 1.02f;

    readonly int columns, rows;
    readonly byte[] obstacles;
    readonly int[] regions, cameFrom, seenIn;
    readonly float[] costs;
    readonly PriorityQueue<int, float> open = new();
    readonly Stack<int> flood = [];
    int search;
    bool hasChanged = true;

    public GridGraph(PathMap map)
    {
        Map = map;
        (columns, rows) = (map.Columns, map.Rows);
        int count = columns * rows;
        (obstacles, regions, cameFrom, seenIn, costs) = (new byte[count], new int[count], new int[count], new int[count], new float[count]);
        foreach (var obstacle in DynamicObstacle.All)
            Close(obstacle.Closed, 1);
    }

    public PathMap Map { get; }

    /// <summary>How many cells all searches have walked through.</summary>
    internal long Steps { get; private set; }

    public bool IsOpen(int column, int row) => Map.IsOpen(column, row) && obstacles[row * columns + column] == 0;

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

    /// <summary>The cells from start to end; nothing when nobody can stand near one of them. The end is as near to the goal as one can get.</summary>
    internal List<int>? Find(Vector3 from, Vector3 to, out bool isPartial)
    {
        isPartial = false;
        if (hasChanged)
            NumberRegions();
        int start = Nearest(from, 0), goal = Nearest(to, 0);
        if (start < 0 || goal < 0)
            return null;
        if (regions[goal] != regions[start])
        {
            isPartial = true;
            goal = Nearest(to, regions[start]);
        }
        return goal < 0 ? null : Search(start, goal);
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

    List<int> Search(int start, int goal)
    {
        search++;
        open.Clear();
        Reach(start, start, 0, goal);
        while (open.TryDequeue(out int cell, out float estimate) && cell != goal)
        {
            // a cell is queued again whenever a shorter way to it is found; the older entries are passed over
            if (estimate > costs[cell] + Estimate(cell, goal) + 0.001f)
                continue;
            Steps++;
            int column = cell % columns, row = cell / columns;
            for (int z = -1; z <= 1; z++)
            {
                for (int x = -1; x <= 1; x++)
                {
                    if (x == 0 && z == 0 || !IsOpen(column + x, row + z) || !IsOpen(column + x, row) || !IsOpen(column, row + z))
                        continue;
                    int next = cell + z * columns + x;
                    float cost = costs[cell] + (x != 0 && z != 0 ? Diagonal : 1);
                    if (seenIn[next] != search || cost < costs[next])
                        Reach(next, cell, cost, goal);
                }
            }
        }
        var cells = new List<int> { goal };
        while (cells[^1] != start)
            cells.Add(cameFrom[cells[^1]]);
        cells.Reverse();
        return cells;
    }

    void Reach(int cell, int from, float cost, int goal)
    {
        (seenIn[cell], cameFrom[cell], costs[cell]) = (search, from, cost);
        open.Enqueue(cell, cost + Estimate(cell, goal));
    }

    float Estimate(int cell, int goal)
    {
        int x = Math.Abs(cell % columns - goal % columns), z = Math.Abs(cell / columns - goal / columns);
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
