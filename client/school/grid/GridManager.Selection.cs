namespace Client;

/// <summary>The selected building, as the layout editor, the camera and the scripts set and ask it.</summary>
public sealed partial class GridManager
{
    /// <summary>Gives the player a building to move, with the lines of the grid and the camera if wanted.</summary>
    public void SetSelectBuildGo(SceneObject buildGo, Vector3 followOffset, bool isShowGird, bool isForceFollow, bool isEnableFollow)
    {
        Select(buildGo, isShowGird);
        if (isEnableFollow)
            CameraController.Instance?.SetFollowTarget(buildGo.Transform, followOffset, isForceFollow, ConsiderAxis.None);
    }

    public void SetSelectBuildGo(SceneObject buildGo, bool isShowGird, bool isEnableFollow)
    {
        Select(buildGo, isShowGird);
        if (isEnableFollow)
            CameraController.Instance?.SetFollowTarget(buildGo.Transform);
    }

    /// <summary>Lets go of the selected building, which stays where it is.</summary>
    public void ResetSelectBuildGo()
    {
        if (m_selectSnapUnit.IsAlive())
            m_selectSnapUnit.IsDrag = m_selectSnapUnit.IsSelect = false;
        m_selectSnapUnit = null;
        DropPress();
    }

    /// <summary>The player lets go of the building, and the lines disappear.</summary>
    public void EndBuildEditor()
    {
        HideGrid();
        ResetSelectBuildGo();
        m_singleEditorBuild = false;
    }

    public bool IsDragBuild() => m_begingDragBuild && m_selectSnapUnit.OrNull()?.IsDrag == true;

    public bool IsSelectBuild() => m_selectBuildGo.IsAlive();

    /// <summary>Whether this object is the building that is being dragged.</summary>
    public bool CompareToDragBuild(int instanceID) =>
        m_selectBuildGo.IsAlive() && m_begingDragBuild && m_selectBuildGo.InstanceId == instanceID;

    public void ResetDragMoveDir() => DragMove_XDir = DragMove_ZDir = E_IndexAddDirection.None;

    void Select(SceneObject buildGo, bool isShowGird)
    {
        ResetSelectBuildGo();
        if (isShowGird)
            ShowGrid();
        m_selectBuildGo = buildGo;
        SnapUnitOf(buildGo)?.InitBuildPosition(buildGo.Transform.Position, isShowGird);
    }
}
