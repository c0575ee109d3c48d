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

    public bool IsSelectBuild() => m_selectBuildGo.IsAlive();

    /// <summary>Whether this object is the building that is being dragged.</summary>
    public bool CompareToDragBuild(int instanceID) =>
        m_selectBuildGo.IsAlive() && m_begingDragBuild && m_selectBuildGo.InstanceId == instanceID;

    public void ResetDragMoveDir() => DragMove_XDir = DragMove_ZDir = E_IndexAddDirection.None;

    void Select(SceneObject buildGo, bool isShowGird)
    {
        bool isPressed = m_begingDragBuild && m_selectBuildGo == buildGo;
        ResetSelectBuildGo();
        if (isShowGird)
            ShowGrid();
        // whoever has held it until now may drag it on at once
        (m_selectBuildGo, m_begingDragBuild) = (buildGo, isPressed);
        SnapUnitOf(buildGo)?.InitBuildPosition(buildGo.Transform.Position, isShowGird);
    }
}
