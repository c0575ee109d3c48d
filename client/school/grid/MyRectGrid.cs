namespace Client;

/// <summary>
/// The numbered cells of the map: 1 is the first, numbers grow along a row (x), then to the next row (z). The last
/// column is called 0. The cells are only numbers: nothing here knows what stands on them.
/// </summary>
[InContent]
public sealed class MyRectGrid : RectGrid
{
    BoxShape? gridCollider;
    float m_totalGridCount;

    /// <summary>A flat box over the whole grid, for the rays of drags.</summary>
    public BoxShape? GridCollider => gridCollider.OrNull();

    public E_IndexAddDirection indexAddDir { get; private set; } = E_IndexAddDirection.Left;

    /// <summary>Shows cell numbers; while it is on, long presses and selections are ignored.</summary>
    public bool IsDebugGridIndex { get; set; }

    public int RowCount => (int)MathF.Abs(To.Z - From.Z);
    public int ColumnCount => (int)MathF.Abs(To.X - From.X);

    public float TotalGridCount
    {
        get => m_totalGridCount = RowCount * ColumnCount;
        set
        {
            if (value != m_totalGridCount)
                EngineLog.Error("不可手动修改", this);
        }
    }

    /// <summary>Takes over the settings of a scene. Without rows or columns they cannot hold, and those in force stay.</summary>
    public void InitData(GridDataAgent gridData)
    {
        var size = gridData.renderTo - gridData.renderFrom;
        if (MathF.Abs(size.X) < 1 || MathF.Abs(size.Z) < 1)
        {
            EngineLog.Warning($"The grid \"{gridData.Name}\" has no rows or no columns; the one before it stays", this);
            return;
        }
        (From, To, CustomRange) = (gridData.renderFrom, gridData.renderTo, gridData.useCustomRenderRange);
        (SeparateColours, RelativeSize, Spacing) = (gridData.useSeparateRenderColor, gridData.relativeSize, gridData.spacing);
        (Render, Hide, LineWidth, HideAxis) = (gridData.renderGrid, gridData.hideGrid, gridData.renderLineWidth, gridData.hideAxis);
        AxisColours = RenderColours = gridData.axisColors;

        gridCollider = Object.GetOrAdd<BoxShape>();
        gridCollider.IsTrigger = false;
        gridCollider.Centre = new Vector3(To.X / 2, 0, To.Z / 2);
        gridCollider.Size = new Vector3(To.X, 0, To.Z);

        Transform.Position = gridData.position;
        Transform.Euler = gridData.eulerAngles;
        indexAddDir = Transform.Euler.Y switch
        {
            0 => E_IndexAddDirection.Left,
            90 => E_IndexAddDirection.Right,
            180 => E_IndexAddDirection.Down,
            _ => E_IndexAddDirection.Up,
        };
    }

    public int GetRowByIndex(int index) => (int)Math.Ceiling(index / (double)ColumnCount);

    public int GetColumnByIndex(int index) => index % ColumnCount;

    /// <summary>With a number for the last column, too.</summary>
    internal (int Row, int Column) PlaceOf(int index) => (GetRowByIndex(index), GetColumnByIndex(index) is not 0 and var column ? column : ColumnCount);

    public int GetGridIndex(int row, int column) => column + ColumnCount * (row - 1);

    /// <summary>The middle of a cell in grid coordinates; its height is already one of the world when the y axis is hidden.</summary>
    public Vector3 GetCenterGridPos(int row, int column) => new(
        (column < 1 ? ColumnCount : column) - 0.5f,
        HideAxis[1] ? Transform.Position.Y : Spacing.Y / 2,
        row - 0.5f);

    public Vector3 GetCenterGridPos(int gridIndex) => GetCenterGridPos(GetRowByIndex(gridIndex), GetColumnByIndex(gridIndex));

    /// <summary>The cell alone decides: row and column are those it has.</summary>
    public Vector3 GetWorldCenterPos(int gridIndex, int row, int column, ModelPointAnchor pointAnchor)
    {
        if (pointAnchor is not (ModelPointAnchor.Center or ModelPointAnchor.RightTop))
            return ToWorld(Vector3.Zero) with { Y = 0 };
        var centre = GetCenterGridPos(gridIndex);
        if (pointAnchor == ModelPointAnchor.RightTop)
            centre -= new Vector3(ToCorner(Spacing.X), 0, ToCorner(Spacing.Z));
        return ToWorld(centre) with { Y = centre.Y };
    }

    public Vector3 GetWorldCenterPosByIndex(int gridIndex) => GetWorldCenterPos(gridIndex, 0, 0, ModelPointAnchor.Center);

    public void GetRowAndColumnByPos(Vector3 worldPos, out int tempRow, out int tempColumn, ModelPointAnchor point)
    {
        var place = ToGrid(worldPos with { Y = Transform.Position.Y });
        place += point == ModelPointAnchor.RightTop ? Vector3.One : Spacing / 2;
        (tempRow, tempColumn) = ((int)MathF.Abs(MathF.Floor(place.Z)), (int)MathF.Abs(MathF.Floor(place.X)));
    }

    public int GetGridIndexByPos(Vector3 worldPos, ModelPointAnchor point)
    {
        GetRowAndColumnByPos(worldPos, out int row, out int column, point);
        return GetGridIndex(row, column);
    }

    /// <summary>The cells of a footprint, which reaches from its first cell to higher columns and rows, with their middles.</summary>
    public Dictionary<int, Vector3> GetGridPosDictByIndex(int index, int rowCount, int columCount)
    {
        var (firstRow, firstColumn) = PlaceOf(index);
        var cells = new Dictionary<int, Vector3>();
        for (int row = 0; row < rowCount; row++)
        {
            for (int column = 0; column < columCount; column++)
            {
                int cell = firstColumn + column + (firstRow + row - 1) * ColumnCount;
                cells[cell] = GetCenterGridPos(cell);
            }
        }
        return cells;
    }

    public List<Vector3> GetGridPosListByIndex(int index, int rowCount, int columCount) =>
        [.. GetGridPosDictByIndex(index, rowCount, columCount).Values];

    static float ToCorner(float spacing) => spacing % 2 != 0 ? spacing * 0.5f : spacing * 0.25f;
}

/// <summary>A direction on the grid: where the cell numbers grow, or where the pointer went.</summary>
[LuaBound]
public enum E_IndexAddDirection : sbyte { None, Left, Right, Up, Down }

/// <summary>The point of a cell that a conversion means. Only the first and the third have rules of their own.</summary>
[LuaBound]
public enum ModelPointAnchor : sbyte { Center, Right, RightTop, Top, LeftTop, Left, LeftDown, Down, RightDown }
