namespace Client;

/// <summary>Marks in a scene where the disciples line up before a wave.</summary>
[InContent]
public sealed class CombatTrigger : Component
{
    public int waveIndex;
    public int row;

    public int gridIndex => QVCombatGridMgr.Instance is { grid: not null } cells ? cells.GetGridIndex(Transform.Position) : -1;

    public void Hide() => Object.SetActive(false);
}
