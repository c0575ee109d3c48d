namespace Client;

/// <summary>
/// One side of a fight: who stands at which place, and who of them still lives. Places count from 1 along the columns; the
/// first column is the front, and behind a place lies its row's place in the next column. Nobody is taken out: the dead
/// keep their places. What people get wrong: the columns in use follow from the number of units, not from their places.
/// </summary>
public sealed partial class TeamSetUpData
{
    readonly Dictionary<int, UnitSetUpData> unitSetUpDict = [];

    public TeamSetUpData(E_TeamUnitType teamUnitType)
    {
        this.teamUnitType = teamUnitType;
        singleColumnCount = QVCombatGridMgr.Instance.rowSetpNum;
    }

    public E_TeamUnitType teamUnitType { get; private set; }
    public short singleColumnCount { get; }
    public short totalColumnCount { get; private set; }
    public short totalRowCount { get; private set; }
    public short totalElementCount { get; private set; }

    /// <summary>How many units are still expected, while a wave is loaded ahead. Each one that is added lowers it.</summary>
    public ushort fillCount { get; set; }

    /// <summary>The highest place that anybody has got.</summary>
    public int lastPos { get; private set; }

    /// <summary>In the order in which they came.</summary>
    public IReadOnlyCollection<UnitSetUpData> Units => unitSetUpDict.Values;

    public int GetColumnByPos(int pos) => (int)MathF.Ceiling((float)pos / singleColumnCount);

    public int GetRowByPos(int pos) => pos % singleColumnCount is var row && row == 0 ? singleColumnCount : row;

    /// <summary>At the place that the unit has in its own team; at 0, where only some look, when it is in none.</summary>
    public int AddSetUp(string uuid, SceneObject go, int teamId) =>
        SetSetUpData(uuid, go, PlayerDataMgr.Instance.TryGetTeam(teamId, out var team) ? team.GetPos(uuid) : 0);

    public int AddSetUp(string uuid, SceneObject go) => SetSetUpData(uuid, go, -1);

    public int AddSetUpByPos(string uuid, SceneObject go, int pos) => SetSetUpData(uuid, go, pos);

    public bool IsFillFinish() => fillCount == 0;

    public void ClearData()
    {
        (teamUnitType, totalColumnCount, totalRowCount, totalElementCount) = (E_TeamUnitType.None, 0, 0, 0);
        unitSetUpDict.Clear();
    }

    public void SetUnitDead(string uuid) => SetUnitDead(uuid, unitSetUpDict.Count);

    public void SetUnitDead(int pos)
    {
        if (unitSetUpDict.TryGetValue(pos, out var unit))
            unit.isLive = false;
    }

    public void RemoveSetUp(string uuid) => SetUnitDead(uuid, lastPos);

    public void RemoveSetUpByPos(int pos) => SetUnitDead(pos);

    void SetUnitDead(string uuid, int last)
    {
        for (int pos = 1; pos <= last; pos++)
        {
            if (unitSetUpDict.TryGetValue(pos, out var unit) && unit.uuid == uuid)
            {
                unit.isLive = false;
                return;
            }
        }
    }

    /// <summary>Whoever stands at a place keeps it.</summary>
    int SetSetUpData(string uuid, SceneObject go, int pos)
    {
        fillCount--;
        if (pos == -1)
            pos = unitSetUpDict.Count + 1;
        unitSetUpDict.TryAdd(pos, new UnitSetUpData { pos = pos, uuid = uuid, go = go, isLive = true });
        totalRowCount = singleColumnCount;
        totalColumnCount = (short)GetColumnByPos(unitSetUpDict.Count);
        totalElementCount = (short)(totalColumnCount * singleColumnCount);
        lastPos = Math.Max(lastPos, pos);
        return pos;
    }
}

/// <summary>One place of a line-up.</summary>
public sealed class UnitSetUpData
{
    public int pos;
    public string uuid = "";
    public SceneObject? go;
    public bool isLive;
}

public enum E_TeamUnitType : sbyte { None = 0, Player = 1, Monster = 2, Robot = 3 }
