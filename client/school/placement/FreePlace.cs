namespace Client;

/// <summary>Room for a new house.</summary>
public static class FreePlace
{
    const int FarthestCell = 24, Gap = 2;

    /// <summary>
    /// The building's own cell, or the nearest one with room around it when another stands there: on top of that one the new
    /// house could not be told from it.
    /// </summary>
    /// <param name="unconfirmed">Buildings that stand there already, and that no store knows yet.</param>
    public static int Near(BuildData build, IEnumerable<BuildData> unconfirmed)
    {
        var grid = GridManager.Instance.GetMapGrid!;
        var standing = BuildDataMgr.Instance.GetBuildDataDict().Values.Where(other => !other.isStorage && other.gridIndex > 0)
            .Concat(unconfirmed).ToArray();
        var (row, column) = grid.PlaceOf(build.gridIndex);
        if (!standing.Any(other => Meets(other, row, column, 0)))
            return build.gridIndex;
        var rows = Enumerable.Range(row - FarthestCell, 2 * FarthestCell + 1).Where(r => r >= 1 && r <= grid.RowCount);
        var columns = Enumerable.Range(column - FarthestCell, 2 * FarthestCell + 1).Where(c => c >= 1 && c <= grid.ColumnCount).ToArray();
        // rather beside it than behind it, where it hides the new one
        var near = rows.SelectMany(r => columns.Select(c => (Row: r, Column: c)))
            .OrderBy(place => 3 * (place.Row - row) * (place.Row - row) + (place.Column - column) * (place.Column - column));
        foreach (var (r, c) in near)
        {
            if (!standing.Any(other => Meets(other, r, c, Gap)) && !IsScenery(grid.GetGridIndex(r, c), Math.Max(build.rowCount, build.columCount)))
                return grid.GetGridIndex(r, c);
        }
        return build.gridIndex;

        bool Meets(BuildData other, int r, int c, int gap)
        {
            var (otherRow, otherColumn) = grid.PlaceOf(other.gridIndex);
            return Math.Abs(otherRow - r) * 2 < other.rowCount + build.rowCount + 2 * gap
                && Math.Abs(otherColumn - c) * 2 < other.columCount + build.columCount + 2 * gap;
        }
    }

    /// <summary>Planters and lanterns of the scene are in the way as buildings are.</summary>
    static bool IsScenery(int cell, float radius) =>
        Physics.Overlap(GridManager.Instance.GetWorldCenterPosByIndex(cell) + Vector3.UnitY, radius)
            .Any(other => other.Object.Tag == GameConst.BuildUnitTag);
}
