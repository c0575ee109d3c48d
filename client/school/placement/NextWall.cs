namespace Client;

/// <summary>A finished piece of wall offers the next one, in the direction of the last drag.</summary>
public static class NextWall
{
    const uint NewWall = 50058, FinishedWall = 50059;

    public static bool IsWall(BuildData build) => build.tempId is NewWall or FinishedWall;

    public static void CheckSequeueWall(BuildData build, SceneObject? building)
    {
        if (!building.IsAlive() || build.tempId != FinishedWall || !GridManager.IsInstance()
            || LuaHelper.GetSceneManager() is not { IsInOwnSchool: true, isInStory: false })
            return;
        if (NextWallCell(build) is not { } cell)
            return;
        var (standing, uid) = (Buildings.Instance, NewBuilding.Uid);
        standing.Remove(uid);
        var piece = (BuildData)build.Clone();
        (piece.uid, piece.tempId, piece.buildState, piece.completeTime) = (uid, NewWall, BuildState.Prepare, 0);
        (piece.gridIndex, piece.rowCount, piece.columCount) = (cell, build.rowCount, build.columCount);
        NewBuilding.Instance.Choose(piece);

        var copy = building.Copy(GridManager.Instance.GetWorldCenterPosByIndex(cell), parent: standing.Group.Transform);
        copy.Name = building.Name.Replace("(Clone)", "");
        copy.GetOrAdd<BuildSnapUnit>().Init(piece);
        standing.Objects[uid] = copy;
        HeadBuildInfoMgr.Instance.GetOrCreateHeadBuild(copy.Transform, piece);
        SchoolLayoutEditorPanel.Instance.SelectBuildModel = copy.Transform;
        Util.CallMethod("CtrlManager.OpenStaticPanel", SchoolLayoutEditorPanel.Window);
        LogUtil.Log($"检查可以连续放置的围墙：{build.tempId}   {building}");
    }

    /// <summary>The free neighbour in the direction of the last drag, or the one on the other side.</summary>
    static int? NextWallCell(BuildData build)
    {
        var grid = GridManager.Instance;
        bool isAlongRow = build.rotationAngle % 180 == 0;
        int step = isAlongRow
            ? grid.DragMove_XDir switch { E_IndexAddDirection.None => 0, E_IndexAddDirection.Left => 1, _ => -1 }
            : grid.DragMove_ZDir switch { E_IndexAddDirection.None => 0, E_IndexAddDirection.Down => 1, _ => -1 };
        int? next = Beside(build.gridIndex, isAlongRow, step), opposite = Beside(build.gridIndex, isAlongRow, -step);
        EngineLog.Plain($"上个建造围墙的所谓位置::{build.gridIndex}   下次要建造的围墙位置::{next}   {grid.DragMove_ZDir}   {grid.DragMove_XDir}"
            + $"   {build.rotationAngle}");
        if (next != null && StandingOn(next) == null)
            return next;
        if (opposite != null && StandingOn(opposite) == null)
            return opposite;
        Util.LogWarning("要建造的下一个围墙位置已经被其他建筑占领，不允许创建:" + StandingOn(next));
        return null;
    }

    /// <summary>The cell some steps along the row or the column; none beyond the edge of the map.</summary>
    static int? Beside(int cell, bool isAlongRow, int step)
    {
        var grid = GridManager.Instance.GetMapGrid!;
        var (row, column) = grid.PlaceOf(cell);
        (row, column) = isAlongRow ? (row, column + step) : (row + step, column);
        return row >= 1 && row <= grid.RowCount && column >= 1 && column <= grid.ColumnCount ? grid.GetGridIndex(row, column) : null;
    }

    static BuildData? StandingOn(int? cell) => BuildDataMgr.Instance.GetBuildDataDict().Values.FirstOrDefault(build => build.gridIndex == cell);
}
