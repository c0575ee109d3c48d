namespace Client;

/// <summary>Room for a new building.</summary>
public static class FreePlace
{
    const string WayTag = "Way";
    const int FarthestCell = 24, GapOfHouses = 2;

    /// <summary>
    /// The building's own cell, or the nearest one with room when another stands there: on top of that one the new building could
    /// not be told from it. If there is such a place it is beside the ways, and not hidden by a house.
    /// </summary>
    /// <param name="own">Its object, if there is one already.</param>
    public static int Near(BuildData build, SceneObject? own = null)
    {
        var grid = GridManager.Instance.GetMapGrid!;
        var standing = BuildDataMgr.Instance.GetBuildDataDict().Values.Where(other => other != build && !other.isStorage && other.gridIndex > 0)
            .Concat(NewBuilding.Instance.Unconfirmed).ToArray();
        var (row, column) = grid.PlaceOf(build.gridIndex);
        // this cell is from its table, which may mean it to stand on a way
        if (build.IsFunctionBuilding && !standing.Any(other => Meets(other, row, column, 0)))
            return build.gridIndex;
        int gap = build.IsFunctionBuilding ? GapOfHouses : 0, spare = 0;
        float halfWidth = Math.Max(build.rowCount, build.columCount) * grid.Spacing.X / 2, toCorner = halfWidth * MathF.Sqrt(2);
        var rows = Enumerable.Range(row - FarthestCell, 2 * FarthestCell + 1).Where(r => r >= 1 && r <= grid.RowCount);
        var columns = Enumerable.Range(column - FarthestCell, 2 * FarthestCell + 1).Where(c => c >= 1 && c <= grid.ColumnCount).ToArray();
        // rather beside it than behind it, where it hides the new one
        var near = rows.SelectMany(r => columns.Select(c => (Row: r, Column: c)))
            .OrderBy(place => 3 * (place.Row - row) * (place.Row - row) + (place.Column - column) * (place.Column - column));
        foreach (var (r, c) in near)
        {
            if (standing.Any(other => Meets(other, r, c, gap)))
                continue;
            int cell = grid.GetGridIndex(r, c);
            var ground = GroundOf(cell);
            var things = Physics.Overlap(ground + Vector3.UnitY / 2, toCorner).Where(IsOther).ToArray();
            // planters and lanterns of the scene are in the way as buildings are
            if (things.Any(thing => thing.Object.Tag == GameConst.BuildUnitTag))
                continue;
            if (!things.Any(thing => thing.Object.Tag == WayTag) && !IsHidden(ground))
                return cell;
            // better than none
            spare = spare == 0 ? cell : spare;
        }
        return spare == 0 ? build.gridIndex : spare;

        bool Meets(BuildData other, int r, int c, int gap)
        {
            var (otherRow, otherColumn) = grid.PlaceOf(other.gridIndex);
            return Math.Abs(otherRow - r) * 2 < other.rowCount + build.rowCount + 2 * gap
                && Math.Abs(otherColumn - c) * 2 < other.columCount + build.columCount + 2 * gap;
        }

        bool IsOther(Collider thing) => own == null || !thing.Transform.IsBelow(own.Transform);

        // its front edge is what a roof covers first
        bool IsHidden(Vector3 ground)
        {
            if (Camera.Main is not { } camera)
                return false;
            var toPlayer = -camera.Transform.Forward;
            var edge = ground + halfWidth * Vector3.Normalize(toPlayer with { Y = 0 });
            return Physics.Ray(edge, toPlayer, 1000, GameConst.BuildUnitLayer, out var hit) && IsOther(hit.Collider);
        }
    }

    static Vector3 GroundOf(int cell)
    {
        var middle = GridManager.Instance.GetWorldCenterPosByIndex(cell);
        return Physics.Ray(middle + 100 * Vector3.UnitY, -Vector3.UnitY, 200, GameConst.GroundLayer, out var hit) ? hit.Point : middle;
    }
}
