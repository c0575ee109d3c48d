namespace Client;

/// <summary>
/// The cells of the scene's grid as those use them who fight there: who has booked which one, so that no two stop on the
/// same. What people get wrong: a unit books a cell before it walks there, and holds one at a time.
/// </summary>
[InContent]
public sealed partial class QVCombatGridMgr : Component
{
    static QVCombatGridMgr? m_instance;

    readonly Listeners listeners = new();
    readonly Dictionary<int, Transform> m_holdGridInfoDict = [];

    /// <summary>Places in a column of a line-up.</summary>
    public short rowSetpNum = 3;

    static QVCombatGridMgr() => App.OnReset(() => m_instance = null);

    /// <summary>Ends with its scene.</summary>
    public static QVCombatGridMgr Instance => m_instance.OrNull() ?? new SceneObject(nameof(QVCombatGridMgr)).Add<QVCombatGridMgr>();

    /// <summary>Nothing until a scene has brought one.</summary>
    public MyRectGrid? grid => GridManager.Instance.GetMapGrid;

    static GridManager Map => GridManager.Instance;

    /// <summary>Takes a cell over from whoever holds it. For a free one the unit gives up the one it has.</summary>
    public void AddHoldPos(int gridIndex, Transform tran)
    {
        if (!m_holdGridInfoDict.ContainsKey(gridIndex))
            RemoveHold(tran);
        m_holdGridInfoDict[gridIndex] = tran;
    }

    public void RemoveHoldPos(int gridIndex, Transform holdTran)
    {
        if (GetHoldPosTran(gridIndex) == holdTran)
            m_holdGridInfoDict.Remove(gridIndex);
    }

    public Transform? GetHoldPosTran(int gridIndex) => m_holdGridInfoDict.GetValueOrDefault(gridIndex);

    public bool IsMyHoldPos(int gridIndex, Transform tran) => GetHoldPosTran(gridIndex) is not { } holder || holder == tran;

    public bool IsFreeHoldPos(int gridIndex) => !m_holdGridInfoDict.ContainsKey(gridIndex);

    /// <summary>Allows twice the size of the grid.</summary>
    public bool IsIndexOverflow(int row, int column) => Map.IsIndexOverflow(row, column);

    public bool IsFreePos(int row, int column) =>
        !IsIndexOverflow(row, column) && !GetHoldPosTran(GetGridIndex(row, column)).IsAlive();

    public bool IsFreePos(int gridIndex) => IsFreePos(GetRowByIndex(gridIndex), GetColumnByIndex(gridIndex));

    public int GetGridIndex(int row, int column) => Map.GetGridIndex(row, column);

    public int GetRowByIndex(int gridIndex) => Map.GetRowByIndex(gridIndex);

    /// <summary>A row's last cell gives 0.</summary>
    public int GetColumnByIndex(int gridIndex) => Map.GetColumnByIndex(gridIndex);

    public Vector3 WorldToGrid(Vector3 worldPos) => Map.WorldToGrid(worldPos);

    public Vector3 GridToWorld(Vector3 gridPos) => Map.GridToWorld(gridPos);

    public Vector3 GetCenterGridPos(int row, int column) => Map.GetCenterGridPos(row, column);

    public Vector3 GetWorldCenterPos(int row, int column, ModelPointAnchor anchor) =>
        Map.GetWorldCenterPos(GetGridIndex(row, column), anchor);

    public Vector3 GetWorldCenterPosByIndex(int gridIndex) =>
        GetWorldCenterPos(GetRowByIndex(gridIndex), GetColumnByIndex(gridIndex), ModelPointAnchor.Center);

    /// <summary>The cell in front of a point: what marks a place in a scene is counted by it.</summary>
    public int GetGridIndex(Vector3 worldPos) => GetGridIndex(worldPos, Vector3.Zero);

    /// <summary>The cell on which somebody stands.</summary>
    public int GetGridIndexByCenterPos(Vector3 worldPos) => GetGridIndex(worldPos, grid!.Spacing / 2);

    public void ShowGrid() => Map.ShowGrid();

    public void HideGrid() => Map.HideGrid();

    protected override void OnCreated()
    {
        m_instance = this;
        listeners.On<SceneObject>(Event_Name.OnCharDead, OnCharDead);
    }

    protected override void OnDestroyed()
    {
        listeners.End();
        if (m_instance == this)
            m_instance = null;
    }

    void OnCharDead(SceneObject dead) => RemoveHold(dead.Transform);

    void RemoveHold(Transform holder)
    {
        foreach (var (cell, tran) in m_holdGridInfoDict)
        {
            if (tran == holder)
            {
                m_holdGridInfoDict.Remove(cell);
                return;
            }
        }
    }

    int GetGridIndex(Vector3 worldPos, Vector3 shift)
    {
        var place = WorldToGrid(worldPos with { Y = Transform.Position.Y }) + shift;
        return GetGridIndex((int)MathF.Abs(MathF.Floor(place.Z)), (int)MathF.Abs(MathF.Floor(place.X)));
    }
}
