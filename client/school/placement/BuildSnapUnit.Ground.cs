namespace Client;

/// <summary>Standing on the ground and in the middle of a cell.</summary>
public sealed partial class BuildSnapUnit
{
    const float LeastSwipe = 10;

    static readonly Vector3[] GroundSamples = [Vector3.Zero, Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ];

    /// <summary>The cell below it now, which the record may not know yet.</summary>
    public int GetGridIndexByCurPos() => m_cacheTransform.IsAlive()
        ? GridManager.Instance.GetGridIndexByPos(m_cacheTransform.Position, ModelPointAnchor.RightTop)
        : BuildData.StoredFrom - 1;

    /// <summary>Goes to the cell at a point. The record learns of it when the place is confirmed.</summary>
    public void UpdatePosition(Vector3 pos)
    {
        float height = m_isInitTerrainHeight ? m_curY : pos.Y;
        int cell = GridManager.Instance.GetGridIndexByPos(pos with { Y = height }, ModelPointAnchor.RightTop);
        m_cacheTransform.Position = GridManager.Instance.GetWorldCenterPosByIndex(cell) with { Y = height };
    }

    /// <summary>Moves by one cell from a swipe: along x to another row, along y to another column.</summary>
    public void TouchMove(float deltaX, float deltaY)
    {
        m_curY = CurrentHeight;
        int rows = Step(deltaX), columns = Step(deltaY);
        if (rows == 0 && columns == 0)
            return;
        var grid = GridManager.Instance;
        grid.GetRowAndColumnByPos(m_cacheTransform.Position, out int row, out int column, ModelPointAnchor.RightTop);
        (row, column) = (row + rows, column + columns);
        if (grid.IsIndexOverflow(row, column))
        {
            LogUtil.LogWarning($"Move range Overflow! not moveing:{row}   {column}");
            return;
        }
        m_cacheTransform.Position = grid.GetWorldCenterPosByIndex(grid.GetGridIndex(row, column));
        Grid?.Align(m_cacheTransform, turn: false);

        static int Step(float delta) => MathF.Abs(delta) < LeastSwipe ? 0 : MathF.Sign(delta);
    }

    /// <summary>Takes only the height of the point.</summary>
    public void DropBuild(Vector3 targetPoint)
    {
        m_curY = targetPoint.Y;
        m_cacheTransform.Position = m_cacheTransform.Position with { Y = m_curY };
    }

    /// <summary>In world units.</summary>
    public bool IsSameHeight(float height) => m_cacheTransform.Position.Y == height;

    /// <summary>Function buildings are sunk a little, so that no gap shows on uneven ground.</summary>
    public void UpdateBuildPosY(float terrainHeight)
    {
        if (IsEnableEditor && m_curY != terrainHeight)
            GridManager.Instance.UpdateGridObjPos(terrainHeight);
        DropBuild(new Vector3(0, m_buildData?.IsFunctionBuilding == true ? terrainHeight - 0.05f : terrainHeight, 0));
        if (m_isInitTerrainHeight)
            return;
        m_oldPosY = m_initOldPosY = m_curY;
        m_isInitTerrainHeight = true;
        RefreshObstacles();
    }

    protected override void OnFrame()
    {
        if (IsEnableEditor)
            m_initCheckHeight = 0;
        else if (m_initCheckHeight <= 0)
            return;
        else
            m_initCheckHeight -= Clock.Delta;
        FollowGround();
    }

    /// <summary>It has come to another place, whose ground may not be there yet: the player looks into a room.</summary>
    internal void Settle()
    {
        m_initCheckHeight = FollowGroundSeconds;
        FollowGround();
    }

    /// <summary>Puts the building on the ground below it; does nothing where there is none.</summary>
    internal void FollowGround()
    {
        if (m_modelTran == null || m_buildData == null || m_buildData.buildTypeId < 0 && m_buildData.buildTypeId != BuildData.WallGroup)
            return;
        foreach (var offset in GroundSamples)
        {
            var above = m_cacheTransform.Position + offset + new Vector3(0, 10, 0);
            if (!Physics.Ray(above, -Vector3.UnitY, 100000, GameConst.GroundLayer, out var hit))
                continue;
            UpdateBuildPosY(hit.Point.Y);
            if (m_buildData.IsFunctionBuilding && !m_buildData.IsFarm && chuansongPoint.IsAlive())
                MsgEvent.Broadcast(Event_Name.OnUpdateIndoorEnterPos, m_buildData.buildTypeId, chuansongPoint.Position);
            var angles = m_modelTran.LocalEuler;
            if (angles.X != 0)
                m_modelTran.LocalEuler = angles with { X = 0 };
            return;
        }
    }
}
