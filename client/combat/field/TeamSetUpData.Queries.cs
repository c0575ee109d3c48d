namespace Client;

// Whom a skill finds. A search goes on all round, so that there is a target as long as anybody lives.
public sealed partial class TeamSetUpData
{
    /// <summary>The slot of a place; an empty, dead one when nobody has ever stood there.</summary>
    public UnitSetUpData GetSetUpData(int pos)
    {
        if (unitSetUpDict.TryGetValue(pos, out var unit))
            return unit;
        EngineLog.Error("站位数据有误,在内存中找不到该站位数据:" + pos);
        return new UnitSetUpData();
    }

    /// <summary>The one opposite a place; else the first one behind, then the next row.</summary>
    public UnitSetUpData? GetSequenceData(int newPos)
    {
        if (LiveAt(newPos) is { } unit)
            return unit;
        if (!IsHasLiveData())
            return null;
        int next = newPos + singleColumnCount;
        return totalColumnCount == 1 ? FindInOnlyColumn(next) ?? FirstLiving() : FindAlongRows(next, newPos);
    }

    /// <summary>The one at a place; else the next in the order of places.</summary>
    public UnitSetUpData? GetOrderlyData(int newPos)
    {
        if (LiveAt(newPos) is { } unit)
            return unit;
        if (!IsHasLiveData())
            return null;
        return totalColumnCount == 1 ? FindInOnlyColumn(newPos + 1) : FindInOrder(newPos + 1, newPos);
    }

    public bool IsHasLiveData()
    {
        for (int pos = 1; pos <= lastPos; pos++)
        {
            if (LiveAt(pos) != null)
                return true;
        }
        return false;
    }

    public List<UnitSetUpData> GetAllData()
    {
        var found = new List<UnitSetUpData>();
        Collect(found, 1, 1, lastPos);
        return found;
    }

    public List<UnitSetUpData> GetColumnDataByPos(int pos) => GetColumnData(GetColumnByPos(pos));

    /// <summary>The living ones of a column, or of the next that has any.</summary>
    public List<UnitSetUpData> GetColumnData(int column) => FindLine(column, totalColumnCount, (found, at) =>
        Collect(found, (at - 1) * singleColumnCount + 1, 1, Math.Min(at * singleColumnCount, (int)totalElementCount)));

    public List<UnitSetUpData> GetRowDataByPos(int pos) => GetRowData(GetRowByPos(pos));

    /// <summary>The living ones of a row, or of the next that has any.</summary>
    public List<UnitSetUpData> GetRowData(int row) => FindLine(row, totalRowCount, (found, at) =>
        Collect(found, at, singleColumnCount, totalElementCount));

    /// <summary>The one behind a place, or else at it, dead or alive.</summary>
    public UnitSetUpData? GetSameRowBack(int pos) =>
        unitSetUpDict.GetValueOrDefault(pos + singleColumnCount) ?? unitSetUpDict.GetValueOrDefault(pos);

    /// <summary>The column behind a place; the last one has none behind it and stands for itself.</summary>
    public List<UnitSetUpData> GetSameRowBackColumnAll(int pos) =>
        GetColumnData(GetColumnByPos(pos) is var column && column == totalColumnCount ? column : column + 1);

    UnitSetUpData? LiveAt(int pos) => unitSetUpDict.TryGetValue(pos, out var unit) && unit.isLive ? unit : null;

    UnitSetUpData? FirstLiving()
    {
        foreach (var unit in unitSetUpDict.Values)
        {
            if (unit.isLive)
                return unit;
        }
        return null;
    }

    UnitSetUpData? FindInOnlyColumn(int next)
    {
        int pos = next < totalElementCount ? next + 1 : 1;
        for (int tried = 0; tried < totalElementCount; tried++)
        {
            if (LiveAt(pos) is { } unit)
                return unit;
            pos = pos < totalElementCount ? pos + 1 : 1;
        }
        return null;
    }

    /// <summary>Along a row through all columns, then along the next row.</summary>
    UnitSetUpData? FindAlongRows(int next, int start)
    {
        for (int tried = 0; tried < totalElementCount + singleColumnCount && next != start; tried++)
        {
            int pos = Math.Max(next, 1);
            if (LiveAt(pos) is { } unit)
                return unit;
            next = pos < totalElementCount ? pos + singleColumnCount : GetRowByPos(pos) % singleColumnCount + 1;
        }
        return null;
    }

    UnitSetUpData? FindInOrder(int next, int start)
    {
        for (int tried = 0; tried <= totalElementCount && next != start; tried++)
        {
            int pos = Math.Max(next, 1);
            if (LiveAt(pos) is { } unit)
                return unit;
            next = pos < totalElementCount ? pos + 1 : 1;
        }
        return null;
    }

    /// <summary>Goes through the lines from one on, and round to it, until there is somebody.</summary>
    static List<UnitSetUpData> FindLine(int first, int count, Action<List<UnitSetUpData>, int> collect)
    {
        var found = new List<UnitSetUpData>();
        for (int line = first, tried = 0; tried <= count && (tried == 0 || line != first) && found.Count == 0; tried++)
        {
            collect(found, line);
            line = line < count ? line + 1 : 1;
        }
        return found;
    }

    void Collect(List<UnitSetUpData> found, int first, int step, int last)
    {
        for (int pos = first; pos <= last; pos += step)
        {
            if (pos > 0 && LiveAt(pos) is { } unit)
                found.Add(unit);
        }
    }
}
