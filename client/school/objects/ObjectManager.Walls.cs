namespace Client;

/// <summary>A finished piece of wall offers the next one, in the direction of the last drag.</summary>
public sealed partial class ObjectManager
{
    const uint NewWall = 50058, FinishedWall = 50059;

    void CheckSequeueWall(BuildData build, SceneObject? building)
    {
        if (!building.IsAlive() || build.tempId != FinishedWall || !GridManager.IsInstance())
            return;
        if (NextWallCell(build) is not { } cell)
            return;
        m_preBuildId = (int)NewWall;
        RemoveBuildingGoByUid(TempBuild);
        var piece = (BuildData)build.Clone();
        (piece.uid, piece.tempId, piece.buildState, piece.completeTime) = (TempBuild, NewWall, BuildState.Prepare, 0);
        (piece.gridIndex, piece.rowCount, piece.columCount) = (cell, build.rowCount, build.columCount);
        BuildDataMgr.Instance.AddData(TempBuild, piece);
        QVGlobalData.Instance.editorBuildingUuid = TempBuild;

        var copy = building.Copy(GridManager.Instance.GetWorldCenterPosByIndex(cell), parent: GetBuildingGoGroup().Transform);
        copy.Name = building.Name.Replace("(Clone)", "");
        copy.GetOrAdd<BuildSnapUnit>().Init(piece);
        m_buildUnitGoDict[TempBuild] = copy;
        GetOrCreateHeadBuild(copy.Transform, piece);
        SchoolLayoutEditorPanel.Instance.SelectBuildModel = copy.Transform;
        Util.CallMethod("CtrlManager.OpenStaticPanel", LayoutWindow);
        LogUtil.Log($"检查可以连续放置的围墙：{build.tempId}   {building}");
    }

    /// <summary>The free neighbour along the drag, or the one on the other side.</summary>
    static int? NextWallCell(BuildData build)
    {
        var grid = GridManager.Instance;
        int row = grid.GetRowByIndex(build.gridIndex), column = grid.GetColumnByIndex(build.gridIndex);
        var size = grid.GetMapGrid!;
        if (column == 0)
            column = size.ColumnCount;
        bool isAlongRow = build.rotationAngle % 180 == 0;
        int step = isAlongRow
            ? grid.DragMove_XDir switch { E_IndexAddDirection.None => 0, E_IndexAddDirection.Left => 1, _ => -1 }
            : grid.DragMove_ZDir switch { E_IndexAddDirection.None => 0, E_IndexAddDirection.Down => 1, _ => -1 };
        var taken = BuildDataMgr.Instance.GetBuildDataDict().Values.Select(other => other.gridIndex).ToHashSet();
        foreach (int way in new[] { step, -step })
        {
            var (r, c) = isAlongRow ? (row, column + way) : (row + way, column);
            if (r >= 1 && r <= size.RowCount && c >= 1 && c <= size.ColumnCount && !taken.Contains(grid.GetGridIndex(r, c)))
                return grid.GetGridIndex(r, c);
        }
        Util.LogWarning($"要建造的下一个围墙位置已经被其他建筑占领，不允许创建:{build}");
        return null;
    }
}
