namespace Client;

// The line-up of each side, and those of coming waves, which fill while the monsters load.
public sealed partial class QVCombatMgr
{
    readonly Dictionary<E_TeamUnitType, TeamSetUpData> allTeamSetUpDict = [];
    readonly List<TeamSetUpData> m_preTeamSetUpList = [];

    public TeamSetUpData GetOrCreateSetUpData(E_TeamUnitType type) =>
        allTeamSetUpDict.TryGetValue(type, out var lineUp) ? lineUp : CreateSetUpData(type);

    public TeamSetUpData CreateSetUpData(E_TeamUnitType type)
    {
        if (!allTeamSetUpDict.TryGetValue(type, out var lineUp))
            allTeamSetUpDict[type] = lineUp = new TeamSetUpData(type);
        return lineUp;
    }

    public void RemoveSetUpData(E_TeamUnitType type)
    {
        if (allTeamSetUpDict.Remove(type, out var lineUp))
            lineUp.ClearData();
    }

    public void ClearSetUpData(E_TeamUnitType type)
    {
        if (allTeamSetUpDict.TryGetValue(type, out var lineUp))
            lineUp.ClearData();
    }

    public UnitSetUpData? GetSeqSetUpData(E_TeamUnitType type, int findPos) => GetOrCreateSetUpData(type).GetSequenceData(findPos);

    public void UpdateSetUpUnitDead(E_TeamUnitType type, string uuid) => GetOrCreateSetUpData(type).SetUnitDead(uuid);

    public void UpdateSetUpUnitDead(E_TeamUnitType type, int pos) => GetOrCreateSetUpData(type).SetUnitDead(pos);

    public SceneObject? FindNearTeamSetUpUnit(E_TeamUnitType type, Transform? tran)
    {
        if (!tran.IsAlive())
            return null;
        SceneObject? nearest = null;
        float least = float.PositiveInfinity;
        foreach (var unit in GetOrCreateSetUpData(type).Units)
        {
            if (!unit.isLive || !unit.go.IsAlive())
                continue;
            float distance = Vector3.Distance(tran.Position, unit.go.Transform.Position);
            if (distance < least)
                (nearest, least) = (unit.go, distance);
        }
        return nearest;
    }

    /// <summary>For a wave that is loaded ahead.</summary>
    public TeamSetUpData CreatePreSetUpData(E_TeamUnitType type, ushort preCount)
    {
        var lineUp = new TeamSetUpData(type) { fillCount = preCount };
        m_preTeamSetUpList.Add(lineUp);
        return lineUp;
    }

    /// <summary>The one that still waits for units.</summary>
    public TeamSetUpData? GetPreSetUpData(E_TeamUnitType type)
    {
        var lineUp = FindPreSetUp(type, isFilled: false);
        if (lineUp == null)
            LogUtil.Log("GetPreSetUpData:You try to get an not exist pre set up data.you need create before get!");
        return lineUp;
    }

    /// <summary>A wave is being loaded ahead, or has been.</summary>
    public bool IsWaveOnItsWay(E_TeamUnitType type) => m_preTeamSetUpList.Exists(lineUp => lineUp.teamUnitType == type);

    public bool IsHasPreSetUpData(E_TeamUnitType type) => FindPreSetUp(type, isFilled: true) != null;

    public TeamSetUpData? GetFillFinishPreData(E_TeamUnitType type)
    {
        var lineUp = FindPreSetUp(type, isFilled: true);
        if (lineUp == null)
            LogUtil.Log("GetPreSetUpData:You try to get an not exist pre set up data or fill not finish.");
        return lineUp;
    }

    /// <summary>The next wave comes on: its line-up takes the place of the side's present one.</summary>
    public TeamSetUpData? ResetPreSetUpData(E_TeamUnitType type)
    {
        if (GetFillFinishPreData(type) is not { } lineUp)
            return null;
        m_preTeamSetUpList.Remove(lineUp);
        RemoveSetUpData(type);
        return allTeamSetUpDict[type] = lineUp;
    }

    public void RemovePreSetUpData(E_TeamUnitType type)
    {
        if (m_preTeamSetUpList.Find(lineUp => lineUp.teamUnitType == type) is { } first)
            m_preTeamSetUpList.Remove(first);
    }

    TeamSetUpData? FindPreSetUp(E_TeamUnitType type, bool isFilled) =>
        m_preTeamSetUpList.Find(lineUp => lineUp.teamUnitType == type && lineUp.IsFillFinish() == isFilled);

    void EndLineUps()
    {
        foreach (var lineUp in allTeamSetUpDict.Values.Concat(m_preTeamSetUpList))
            lineUp.ClearData();
        allTeamSetUpDict.Clear();
        m_preTeamSetUpList.Clear();
    }
}
