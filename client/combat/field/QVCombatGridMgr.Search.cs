/*
 * Finds and books the cell from which a unit can reach its target, and tells whether it has
 * arrived. GetFreePos shuffles the directions and walks each line through FindOnLine, which tests
 * single cells with IsFreeOnLine; the first hit is booked with AddHoldPos. The public methods for
 * single directions use the same search but book nothing. Cells travel as one index and are split
 * into row and column for reckoning.
 */
namespace Client;

public enum E_GridDirection : sbyte
{
    /// <summary>
    /// The values are indexes into Steps, so both must keep the same order. MAX equals RightDown
    /// and is no further direction.
    /// </summary>
    Center = 0, Right = 1, RightUp = 2, Up = 3, LeftUp = 4, Left = 5, LeftDown = 6, Down = 7, RightDown = 8, MAX = 8,
}

// Where somebody can stand to reach his target, and whether he does.
public sealed partial class QVCombatGridMgr
{
    /// <summary>How row and column change with each cell in a direction.</summary>
    static readonly (int Row, int Column)[] Steps = [(0, 0), (0, 1), (1, 1), (-1, 0), (1, -1), (0, -1), (-1, -1), (1, 0), (-1, 1)];

    /// <summary>
    /// Center is left out, so the target's own cell is never tried. The order changes with each
    /// search, since ShuffleDirections swaps the entries in place.
    /// </summary>
    readonly E_GridDirection[] m_findGridDirs =
    [
        E_GridDirection.Right, E_GridDirection.Left, E_GridDirection.Up, E_GridDirection.Down,
        E_GridDirection.RightUp, E_GridDirection.LeftUp, E_GridDirection.LeftDown, E_GridDirection.RightDown,
    ];

    public int GetTargetRowDistance(int myHoldPos, int targetHoldPos) => Math.Abs(GetRowByIndex(targetHoldPos) - GetRowByIndex(myHoldPos));

    public int GetTargetColumnDistance(int myHoldPos, int targetHoldPos) =>
        Math.Abs(GetColumnByIndex(targetHoldPos) - GetColumnByIndex(myHoldPos));

    /// <summary>Near enough, on a cell that nobody else has booked.</summary>
    public bool IsArrivedTargetDistance(int myHoldPos, int targetHoldPos, int distance, Transform myTran)
    {
        int rows = GetTargetRowDistance(myHoldPos, targetHoldPos), columns = GetTargetColumnDistance(myHoldPos, targetHoldPos);
        // Rounding down lets a diagonal neighbour count as near: one row and one column give 1.41,
        // which becomes 1 and is within distance 1.
        return IsMyHoldPos(myHoldPos, myTran) && MathF.Floor(MathF.Sqrt(rows * rows + columns * columns)) <= distance;
    }

    /// <summary>Books a free cell from which the target can be reached, as far from it as possible. Without one it is the target's own.</summary>
    public int GetFreePos(int myHoldPos, int targetHoldPos, int distance, Transform myTransform, Transform? targetTransform, int originalDistance)
    {
        int row = GetRowByIndex(targetHoldPos), column = GetColumnByIndex(targetHoldPos), result = targetHoldPos;
        ShuffleDirections();
        foreach (var direction in m_findGridDirs)
        {
            // The first direction with any free cell wins, so a cell one step away can be taken
            // although another line has a free one farther out.
            if (!FindOnLine(direction, row, column, distance, ref result, 0))
                continue;
            // Booked at once, so that the cell counts as held by this unit when others search.
            AddHoldPos(result, myTransform);
            return result;
        }
        // Reached when no line has a free cell, and also for a distance below 1. The target's cell
        // is returned without being booked; originalDistance serves only this message, where -1
        // stands for not given.
        LogUtil.LogWarning(
            $"每个方向的位置都被占领，直接返回默认的目标位置:{targetHoldPos} myPos:{myHoldPos} 原始距离:{(originalDistance == -1 ? distance : originalDistance)}");
        return targetHoldPos;
    }

    /// <summary>
    /// On false resultIndex keeps its old value. The last argument is the distance to try first, 0
    /// for none, and it may exceed distance.
    /// </summary>
    public bool IsRightFreePos(int targetRow, int targetColumn, int distance, ref int resultIndex, int specAddColumn) =>
        FindOnLine(E_GridDirection.Right, targetRow, targetColumn, distance, ref resultIndex, specAddColumn);

    /// <summary>
    /// On a diagonal the last argument counts steps, not only rows: 2 moves two rows and two
    /// columns.
    /// </summary>
    public bool IsRightUpFreePos(int targetRow, int targetColumn, int distance, ref int resultIndex, int specAddRow) =>
        FindOnLine(E_GridDirection.RightUp, targetRow, targetColumn, distance, ref resultIndex, specAddRow);

    public bool IsUpFreePos(int targetRow, int targetColumn, int distance, ref int resultIndex, int specAddRow) =>
        FindOnLine(E_GridDirection.Up, targetRow, targetColumn, distance, ref resultIndex, specAddRow);

    public bool IsLeftUpFreePos(int targetRow, int targetColumn, int distance, ref int resultIndex, int specAddRow) =>
        FindOnLine(E_GridDirection.LeftUp, targetRow, targetColumn, distance, ref resultIndex, specAddRow);

    public bool IsLeftFreePos(int targetRow, int targetColumn, int distance, ref int resultIndex, int specAddColumn) =>
        FindOnLine(E_GridDirection.Left, targetRow, targetColumn, distance, ref resultIndex, specAddColumn);

    public bool IsLeftDownFreePos(int targetRow, int targetColumn, int distance, ref int resultIndex, int specAddRow) =>
        FindOnLine(E_GridDirection.LeftDown, targetRow, targetColumn, distance, ref resultIndex, specAddRow);

    public bool IsDownFreePos(int targetRow, int targetColumn, int distance, ref int resultIndex, int specAddRow) =>
        FindOnLine(E_GridDirection.Down, targetRow, targetColumn, distance, ref resultIndex, specAddRow);

    public bool IsRightDownFreePos(int targetRow, int targetColumn, int distance, ref int resultIndex, int specAddRow) =>
        FindOnLine(E_GridDirection.RightDown, targetRow, targetColumn, distance, ref resultIndex, specAddRow);

    /// <summary>The farthest free cell; one distance can be tried before all others.</summary>
    bool FindOnLine(E_GridDirection direction, int row, int column, int distance, ref int found, int first)
    {
        // With first 5 and distance 3 the order is 5, 3, 2, 1; with first 0 it is 3, 2, 1.
        if (first != 0 && IsFreeOnLine(direction, row, column, first, ref found))
            return true;
        for (int away = distance; away >= 1; away--)
        {
            if (IsFreeOnLine(direction, row, column, away, ref found))
                return true;
        }
        return false;
    }

    bool IsFreeOnLine(E_GridDirection direction, int row, int column, int away, ref int found)
    {
        // Left from row 4, column 5 with away 2 gives row 4, column 3. A row equal to RowCount
        // still passes the limit below, a column equal to ColumnCount does not.
        var step = Steps[(int)direction];
        (row, column) = (row + step.Row * away, column + step.Column * away);
        // the last column has the number 0, with which nobody reckons here
        if (grid is not { } cells || row > cells.RowCount || column >= cells.ColumnCount || !IsFreePos(row, column))
            return false;
        // Written only on success; GetFreePos and FindOnLine rely on a failed try leaving the
        // earlier value alone.
        found = GetGridIndex(row, column);
        return true;
    }

    /// <summary>The last direction stays the last.</summary>
    void ShuffleDirections()
    {
        var order = m_findGridDirs;
        for (int i = 0; i < order.Length; i++)
        {
            // Stopping one short of the end keeps RightDown in last place, so it is tried only
            // when the seven other lines are full.
            for (int j = i + 1; j < order.Length - 1; j++)
            {
                if (Chance.Range(1, 100) <= 50)
                    (order[i], order[j]) = (order[j], order[i]);
            }
        }
    }
}
