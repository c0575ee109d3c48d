namespace Tools;

/// <summary>Measures the ground of a packed scene with rays from above, as units would meet it.</summary>
static class PathMaker
{
    const float Above = 200, Chest = 0.9f, Width = 0.35f;

    /// <param name="bundles">The scene's bundle and all that it needs, those first.</param>
    public static byte[] Make(PathPlan plan, IEnumerable<string> bundles, SourceValues values)
    {
        bool isOwn = !App.IsPlaying;
        if (isOwn)
            App.Start(new EngineOptions { Form = RunForm.Headless, Packaged = Path.GetTempPath() });
        var open = bundles.Select(file => Bundle.Open(file, GameConst.packetNameDataLen)).OfType<Bundle>().ToList();
        bool isHeard = EngineLog.Enabled;
        EngineLog.Enabled = false; // the packer has told already, with their lines, of things that the scene lacks
        Scenes.Load(plan.Scene, additive: true);
        App.RunFrames(2);
        EngineLog.Enabled = isHeard;

        int columns = (int)((plan.To.X - plan.From.X) / plan.Cell) + 1, rows = (int)((plan.To.Y - plan.From.Y) / plan.Cell) + 1;
        var heights = Measure(plan, columns, rows);
        CloseSteep(heights, columns, plan);
        var map = new PathMap(plan.From, plan.Cell, columns, CloseUnconnected(new PathMap(plan.From, plan.Cell, columns, heights), plan));
        foreach (var place in plan.Reach)
        {
            var (column, row) = map.CellAt(new Vector3(place.X, 0, place.Y));
            if (!map.IsOpen(column, row))
                values.Report(1, $"nobody can walk from a start to {place.X},{place.Y}");
        }

        Scenes.Unload(plan.Scene);
        open.ForEach(bundle => bundle.Unload(withObjects: true));
        if (isOwn)
            App.Stop();
        return map.ToBytes();
    }

    static float[] Measure(PathPlan plan, int columns, int rows)
    {
        int ground = Layers.Mask("Ground", "TerrainObj");
        var heights = new float[columns * rows];
        for (int i = 0; i < heights.Length; i++)
        {
            var top = new Vector3(plan.From.X + i % columns * plan.Cell, Above, plan.From.Y + i / columns * plan.Cell);
            bool isOpen = Physics.Ray(top, -Vector3.UnitY, Above * 2, ground, out var hit)
                && !Physics.Overlap(hit.Point + new Vector3(0, Chest, 0), Width, ~ground).Any(thing => !thing.IsTrigger);
            heights[i] = isOpen ? hit.Point.Y : PathMap.Closed;
        }
        return heights;
    }

    static void CloseSteep(float[] heights, int columns, PathPlan plan)
    {
        float most = MathF.Tan(plan.Steepest * MathF.PI / 180) * plan.Cell;
        float[] before = [.. heights];
        for (int i = 0; i < heights.Length; i++)
        {
            foreach (int next in new[] { i - 1, i + 1, i - columns, i + columns })
            {
                bool isBeside = next >= 0 && next < heights.Length && (next / columns == i / columns || next % columns == i % columns);
                if (isBeside && MathF.Abs(before[next] - before[i]) > most)
                    heights[i] = PathMap.Closed;
            }
        }
    }

    static float[] CloseUnconnected(PathMap map, PathPlan plan)
    {
        float[] heights = new float[map.Heights.Length];
        Array.Fill(heights, PathMap.Closed);
        var waiting = new Stack<(int Column, int Row)>(plan.Start.Select(start => map.CellAt(new Vector3(start.X, 0, start.Y))));
        while (waiting.TryPop(out var cell))
        {
            int index = cell.Row * map.Columns + cell.Column;
            if (!map.IsOpen(cell.Column, cell.Row) || !float.IsNaN(heights[index]))
                continue;
            heights[index] = map.Heights[index];
            foreach (var (x, z) in new[] { (1, 0), (-1, 0), (0, 1), (0, -1) })
                waiting.Push((cell.Column + x, cell.Row + z));
        }
        return heights;
    }
}
