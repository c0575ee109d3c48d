namespace Client;

/// <summary>Starting, confirming and cancelling an edit.</summary>
public sealed partial class BuildSnapUnit
{
    /// <summary>Puts a building there that the player is about to place.</summary>
    public void InitBuildPosition(Vector3 pos, bool isShowRefGrid)
    {
        UpdatePosition(pos.Y == 0 ? new Vector3(0, Grid?.Transform.Position.Y ?? 0, 0) : pos);
        if (!isShowRefGrid)
        {
            HideRefGrid();
            return;
        }
        FindRefGrid();
        ShowRefGrid(0);
        // only here: at every change of colour it would take the new angle for the confirmed one
        m_oldRotationAngle = (int)m_modelTran.LocalEuler.Y;
        CheckInitBuildInter(false);
    }

    /// <summary>Accepts a place: from now on an edit starts from it.</summary>
    public void UpdateOldInfo(int gridIndex, int rotationAngle)
    {
        OldGridIndex = m_initOldGridIndex = gridIndex;
        m_oldRotationAngle = m_initOldRotationAngle = rotationAngle;
        m_oldPosY = m_initOldPosY = CurrentHeight;
    }

    /// <summary>Whether the building stands elsewhere than at the start of the edit. One that overlaps goes back first.</summary>
    public bool IsPlaceInfoChange(bool isExitSave)
    {
        if (IsIntersecting)
        {
            RestorePlaceInfo(OldGridIndex, m_oldRotationAngle, m_oldPosY);
            return false;
        }
        if (isExitSave && IsSelect)
            Confirm(m_buildState);
        return GridIndex != m_initOldGridIndex || RotationAngle != m_initOldRotationAngle;
    }

    /// <summary>Goes back to the place that the server knows.</summary>
    public void RestoreInitPlaceInfo()
    {
        RestorePlaceInfo(m_initOldGridIndex, m_initOldRotationAngle, m_initOldPosY);
        (OldGridIndex, m_oldRotationAngle, m_oldPosY) = (m_initOldGridIndex, m_initOldRotationAngle, m_initOldPosY);
        RefreshObstacles();
    }

    /// <summary>Puts the building somewhere, as far as the player can see; what the server knows is another matter.</summary>
    internal void StandAt(int gridIndex, int rotationAngle)
    {
        RestorePlaceInfo(gridIndex, rotationAngle, m_curY);
        FollowGround();
        RefreshObstacles();
    }

    void OnSure(string uid, BuildState state, bool isCreate)
    {
        if (m_buildData != null && uid == UUID)
            Confirm(state);
    }

    void Confirm(BuildState state)
    {
        IsEnableEditor = false;
        m_oldPosY = CurrentHeight;
        if (state != BuildState.Prepare)
        {
            GridIndex = GetGridIndexByCurPos();
            RotationAngle = (int)m_modelTran.LocalEuler.Y;
        }
        if (OldGridIndex != GridIndex)
            (OldGridIndex, m_oldRotationAngle, m_oldPosY) = (GridIndex, RotationAngle, m_curY);
        RefreshObstacles();
    }

    void OnCancel(string uid, BuildState state)
    {
        if (m_buildData == null || uid != UUID)
            return;
        IsEnableEditor = false;
        if (state != BuildState.Prepare && !m_buildData.isStorage && !uid.StartsWith(NewBuilding.InTemplate, StringComparison.Ordinal))
            RestorePlaceInfo(OldGridIndex, m_oldRotationAngle, m_oldPosY);
    }

    void RestorePlaceInfo(int gridIndex, int angle, float posY)
    {
        (GridIndex, RotationAngle, m_curY) = (gridIndex, angle, posY);
        m_cacheTransform.Position = GridManager.Instance.GetWorldCenterPosByIndex(gridIndex) with { Y = posY };
        m_modelTran.LocalEuler = m_modelTran.LocalEuler with { Y = angle };
    }
}
