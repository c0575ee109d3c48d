namespace Client;

/// <summary>Wasteland round the school, as the scripts open it.</summary>
static partial class Util
{
    /// <summary>The only kind of area that there is.</summary>
    const int LockedLand = 1;

    /// <summary>Shows all that is still locked. The first piece may be cleared next.</summary>
    [LuaBound]
    public static void InitSceneAreaOpenInfo(LuaTable? areaOpenTb)
    {
        using (areaOpenTb)
        {
            bool isNext = true;
            foreach (var row in areaOpenTb?.ToArray()?.OfType<LuaTable>() ?? [])
            {
                using (row)
                {
                    if (row.Whole("iAreaType") != LockedLand)
                        continue;
                    string tip = row.Text("szCanOpenTip") is { Length: > 0 } canOpen ? canOpen : row.Text("szTip");
                    LockedAreas.Instance.LoadLockUnopenArea((uint)row.Whole("nAreaId"), row.Text("szAreaOpenIndex"), row.Whole("iPosIndex"),
                        row.Whole("iRow"), row.Whole("iColumn"), tip, isNext);
                    isNext = false;
                }
            }
        }
    }

    /// <summary>Shows how a piece of wasteland is being cleared.</summary>
    /// <param name="areaType">1: there is no other kind.</param>
    /// <param name="posIndex">The cell of the piece.</param>
    [LuaBound]
    public static void UpdateSceneAreaOpenInfo(int areaType, int areaId, int posIndex, bool isOpen)
    {
        if (areaType == LockedLand)
            LockedAreas.Instance.PlayLockUnopenAreaFx(areaId, posIndex, isOpen);
    }

    /// <summary>The server has cleared a piece of wasteland; the next one gets its sign.</summary>
    /// <param name="areaType">1: there is no other kind.</param>
    /// <param name="posIndex">The cell of the piece.</param>
    [LuaBound]
    public static void FinishSceneAreaOpen(int areaType, int areaId, int posIndex, LuaTable? nextOpenTb)
    {
        if (areaType == LockedLand)
            LockedAreas.Instance.FinishSceneAreaOpen(areaId, posIndex, nextOpenTb);
        else
            nextOpenTb?.Dispose();
    }

    /// <summary>Gives a piece its sign, also after an attempt that the server has refused.</summary>
    [LuaBound]
    public static void CheckActiveSceneAreaOpenInfo(LuaTable? areaOpenTb)
    {
        using (areaOpenTb)
        {
            if (areaOpenTb != null)
                LockedAreas.Instance.GiveSign(areaOpenTb.Whole("iPosIndex"), areaOpenTb.Text("szCanOpenTip"));
        }
    }
}
