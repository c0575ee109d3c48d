namespace Client;

// Where the places of a line-up lie around a cell.
public sealed partial class QVCombatGridMgr
{
    public Vector3 GetCombatSetUpCenterPosByIndex(int setUpPos, int gridIndex, int spacColum, int spacRow, bool isRowDir, bool isRowGrowFlag) =>
        GetCombatSetUpCenterPos(setUpPos, GetRowByIndex(gridIndex), GetColumnByIndex(gridIndex), spacColum, spacRow, isRowDir, isRowGrowFlag);

    /// <param name="isRowDir">Places are counted along the rows of the grid.</param>
    /// <param name="isRowGrowFlag">With a spacing, later rows get higher numbers.</param>
    public Vector3 GetCombatSetUpCenterPos(int setUpPos, int row, int column, int spacColum, int spacRow, bool isRowDir, bool isRowGrowFlag)
    {
        int inColumn = setUpPos % rowSetpNum is var rest && rest == 0 ? rowSetpNum : rest, columnNumber = setUpPos / rowSetpNum;
        int across = isRowDir ? columnNumber : inColumn, along = isRowDir ? inColumn : columnNumber;
        if (!isRowDir && isRowGrowFlag && spacRow == 1)
        {
            // three side by side; the last one would stand on the first of the next three
            row += across - 1;
            along = (setUpPos - 1) / rowSetpNum;
        }
        else
        {
            if (spacRow != 0 && across != 1)
                row += isRowGrowFlag ? 1 + spacRow : 1 - spacRow - across;
            row += 1 - across;
        }
        if (spacColum != 0 && along != 1)
            column += spacColum + along - 1;
        return GetWorldCenterPos(row, column + along - 1, ModelPointAnchor.Center);
    }
}
