namespace Client;

/// <summary>The one grid of the scene, as buildings and scripts use it, and the pointer on it.</summary>
[InContent, LuaBound]
public sealed partial class GridManager : Component
{
    static GridManager? m_Intsance;

    MyRectGrid? m_grid;

    static GridManager() => App.OnReset(() => m_Intsance = null);

    public static GridManager Instance
    {
        get
        {
            if (m_Intsance.OrNull() is { } known)
                return known;
            return m_Intsance = World.First<GridManager>() ?? Make();
        }
    }

    /// <summary>Nothing until a scene has brought a grid.</summary>
    public MyRectGrid? GetMapGrid => m_grid;

    /// <summary>The grid. Its conversions make sense only once a scene has brought its settings.</summary>
    MyRectGrid Grid => m_grid.OrNull() ?? throw new InvalidOperationException("No scene has brought a grid yet.");

    /// <summary>Whether there is a grid already. Instance would make one.</summary>
    public static bool IsInstance() => m_Intsance.IsAlive();

    /// <summary>Takes over the grid that a scene has brought.</summary>
    public void InitGridInfo(GridDataAgent? gridData)
    {
        m_grid = Object.GetOrAdd<MyRectGrid>();
        if (gridData != null)
            m_grid.InitData(gridData);
    }

    /// <summary>Does what GetCenterGridPos does.</summary>
    public Vector3 GetGridCenterPos(int row, int column) => Grid.GetCenterGridPos(row, column);

    /// <summary>The middle of a cell, counted in cells.</summary>
    public Vector3 GetCenterGridPos(int row, int column) => Grid.GetCenterGridPos(row, column);

    /// <summary>The middle of a cell in the world, or its corner with RightTop. Row and column do not matter.</summary>
    public Vector3 GetWorldCenterPos(int gridIndex, int row, int column, ModelPointAnchor pointAnchor) =>
        Grid.GetWorldCenterPos(gridIndex, row, column, pointAnchor);

    public Vector3 GetWorldCenterPos(int gridIndex, ModelPointAnchor pointAnchor) =>
        Grid.GetWorldCenterPos(gridIndex, GetRowByIndex(gridIndex), GetColumnByIndex(gridIndex), pointAnchor);

    /// <summary>The middle of a cell in the world.</summary>
    public Vector3 GetWorldCenterPosByIndex(int gridIndex) => Grid.GetWorldCenterPosByIndex(gridIndex);

    /// <summary>From 1 on.</summary>
    public int GetRowByIndex(int index) => Grid.GetRowByIndex(index);

    /// <summary>From 1 on, but 0 for the last column.</summary>
    public int GetColumnByIndex(int index) => Grid.GetColumnByIndex(index);

    /// <summary>The number of a cell. Cells count from 1, along a row and then on to the next.</summary>
    public int GetGridIndex(int row, int column) => Grid.GetGridIndex(row, column);

    /// <summary>Row and column of the cell at a place in the world.</summary>
    public void GetRowAndColumnByPos(Vector3 worldPos, out int tempRow, out int tempColumn, ModelPointAnchor point) =>
        Grid.GetRowAndColumnByPos(worldPos, out tempRow, out tempColumn, point);

    /// <summary>The number of the cell at a place in the world.</summary>
    public int GetGridIndexByPos(Vector3 worldPos, ModelPointAnchor point) => Grid.GetGridIndexByPos(worldPos, point);

    /// <summary>From world units to cells.</summary>
    public Vector3 WorldToGrid(Vector3 worldPoint) => Grid.ToGrid(worldPoint);

    /// <summary>From cells to world units.</summary>
    public Vector3 GridToWorld(Vector3 gridPoint) => Grid.ToWorld(gridPoint);

    /// <summary>The place of the object as it is; kept for the scripts.</summary>
    public Vector3 CalculateOffsetY(Transform tran) => Grid.ToWorld(Grid.ToGrid(tran.Position));

    /// <summary>Moves an object to the middle of its cell.</summary>
    public void AlignTransform(Transform tran) => Grid.Align(tran, turn: true);

    /// <summary>Allows twice the size of the grid, as moves are judged by the server.</summary>
    public bool IsIndexOverflow(int tempRow, int tempColumn) =>
        tempRow < 1 || tempColumn < 1 || tempRow > 2 * Grid.RowCount || tempColumn > 2 * Grid.ColumnCount;

    public void ShowGrid() => SetGridShown(true);

    public void HideGrid() => SetGridShown(false);

    /// <summary>Lifts the lines just above the ground of the building that is being edited.</summary>
    public void UpdateGridObjPos(float y)
    {
        if (m_grid.IsAlive() && m_grid is { Hide: false, Render: true })
            ResetGridPosY(y + 0.1f);
    }

    /// <summary>Puts the lines at a height, in world units.</summary>
    public void ResetGridPosY(float y) => Transform.Position = Transform.Position with { Y = y };

    void SetGridShown(bool on)
    {
        if (m_grid.IsAlive())
            (m_grid.Hide, m_grid.Render) = (!on, on);
    }

    static GridManager Make()
    {
        var root = new SceneObject("GridManager");
        root.KeepAcrossScenes();
        return new SceneObject("MapGrid", root.Transform) { Layer = Math.Max(Layers.Number("MapGrid"), 0) }.Add<GridManager>();
    }
}
