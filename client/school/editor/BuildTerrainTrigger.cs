namespace Client;

/// <summary>On the scene's slope: a building being edited may not stand there.</summary>
[InContent]
public sealed class BuildTerrainTrigger : Component
{
    protected override void OnInside(Collider other)
    {
        var editor = SchoolLayoutEditorPanel.Instance;
        if (!editor.IsActive() || !GridManager.IsInstance() || !(GridManager.Instance.IsDragBuild() || GridManager.Instance.IsSelectBuild()))
            return;
        if (editor.SelectBuildSnapUnit is { } unit && editor.SelectBuildModel is { ChildCount: > 0 } root
            && other.Object.Tag == GameConst.BuildUnitTag && other.Object == root.Child(0).Object)
            unit.SetIntersecting(true);
    }
}
