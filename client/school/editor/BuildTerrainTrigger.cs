namespace Client;

/// <summary>On the scene's slope: a building being edited may not stand there.</summary>
[InContent]
public sealed class BuildTerrainTrigger : Component
{
    protected override void OnInside(Collider other) => Tell(other, true);

    protected override void OnLeft(Collider other) => Tell(other, false);

    static void Tell(Collider other, bool intersecting)
    {
        var editor = SchoolLayoutEditorPanel.Instance;
        if (editor.IsActive() && editor.SelectBuildSnapUnit is { } unit && editor.SelectBuildModel is { ChildCount: > 0 } root
            && other.Object.Tag == GameConst.BuildUnitTag && other.Object == root.Child(0).Object)
            unit.SetIntersecting(intersecting);
    }
}
