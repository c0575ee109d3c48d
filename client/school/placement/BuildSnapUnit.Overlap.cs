namespace Client;

/// <summary>Overlaps with other buildings and with the slope.</summary>
public sealed partial class BuildSnapUnit
{
    int m_intersecting;

    /// <summary>It overlaps another building.</summary>
    public bool IsIntersecting => m_intersecting == 1;

    /// <summary>It overlaps nothing.</summary>
    public bool IsCanPlace() => !IsIntersecting;

    /// <summary>Colours it as overlapping others, or as free.</summary>
    public void SetIntersecting(bool isIntersecting)
    {
        if (IsIntersecting == isIntersecting)
            return;
        m_intersecting = isIntersecting ? 1 : 0;
        UpdateTintRed(isIntersecting);
    }

    /// <summary>Forgets the overlap without showing it.</summary>
    public void ClearIntersecting() => m_intersecting = 0;

    /// <summary>Looks around at once, for a building that has just been put somewhere.</summary>
    public void CheckInitBuildInter(bool isFroceCheck)
    {
        if (m_buildData?.buildState != BuildState.Prepare && !isFroceCheck)
            return;
        float radius = Math.Max((int)MathF.Sqrt(Row + Colum), 1);
        foreach (var other in Physics.Overlap(m_cacheTransform.Position + Vector3.UnitY, radius))
        {
            if (other == m_modelCollider || other.Object.Tag != GameConst.BuildUnitTag)
                continue;
            IsDrag = true;
            this.isFroceCheck = isFroceCheck;
            SetIntersecting(true);
            return;
        }
    }

    void UpdateTintRed(bool intersecting)
    {
        if (!IsDrag)
            return;
        ShowRefGrid(m_intersecting);
        MsgEvent.Broadcast(Event_Name.BuildInterTrigger, UUID ?? "", intersecting);
    }
}
