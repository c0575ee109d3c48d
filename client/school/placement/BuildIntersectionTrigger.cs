namespace Client;

/// <summary>On a building's model: tells the building being edited when it stands in another.</summary>
public sealed class BuildIntersectionTrigger : Component
{
    BuildSnapUnit? m_SnapUnit;
    Collider? m_Collider;

    public void SetSnappingScript(BuildSnapUnit snapUnit, Collider collider) => (m_SnapUnit, m_Collider) = (snapUnit, collider);

    protected override void OnEntered(Collider other) => Tell(other, true);

    protected override void OnInside(Collider other) => Tell(other, true);

    protected override void OnLeft(Collider other) => Tell(other, false);

    void Tell(Collider other, bool intersecting)
    {
        if (other != m_Collider && other.Object != Object && other.Object.Tag == GameConst.BuildUnitTag && m_SnapUnit is { IsEnableEditor: true })
            m_SnapUnit.SetIntersecting(intersecting);
    }
}
