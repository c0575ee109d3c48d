namespace Engine;

/// <summary>Beside a <see cref="PathSeeker"/>: its ways go straight wherever nothing is in between.</summary>
[InContent]
public sealed class PathSmoother : Component
{
    /// <summary>Between two points, so that a way follows the ground up and down.</summary>
    internal const int MostCells = 2;

    /// <summary>Leaves out the cells between which one can go straight, and puts even steps in their place.</summary>
    internal static void Straighten(GridGraph graph, List<int> cells, List<Vector3> points)
    {
        points.Add(graph.PlaceOf(cells[0]));
        for (int corner = 0; corner < cells.Count - 1;)
        {
            int next = corner + 1;
            while (next + 1 < cells.Count && graph.IsStraight(cells[corner], cells[next + 1]))
                next++;
            AddSteps(graph, points, graph.PlaceOf(cells[next]));
            corner = next;
        }
    }

    static void AddSteps(GridGraph graph, List<Vector3> points, Vector3 end)
    {
        var start = points[^1];
        int steps = Math.Max(1, (int)(Vector2.Distance(new(start.X, start.Z), new(end.X, end.Z)) / (graph.Map.Cell * MostCells)));
        for (int i = 1; i < steps; i++)
        {
            var point = Vector3.Lerp(start, end, (float)i / steps);
            // beside an obstacle no height is known: the ones before and after it tell enough
            if (graph.HeightAt(point) is var height && !float.IsNaN(height))
                points.Add(point with { Y = height });
        }
        points.Add(end);
    }
}
