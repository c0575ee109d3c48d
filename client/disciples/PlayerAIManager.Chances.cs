namespace Client;

// How likely a disciple does what, and how long he then leaves it: a table for each band of strength.
sealed partial class PlayerAIManager
{
    readonly Dictionary<int, List<AICooldownData>> m_aiCooldownDataDict = [];
    readonly List<AICooldownData> rest = [];

    /// <summary>The whole table, which is shared: nobody changes it.</summary>
    public List<AICooldownData> GetAICoolDataList(int strength) => GetAICoolDataList(strength, null, out _);

    public List<AICooldownData> GetAICoolDataList(int strength, out int deductPercent) => GetAICoolDataList(strength, null, out deductPercent);

    /// <param name="ignoreList">What is left out. The table's first line stays when nothing else would.</param>
    /// <param name="deductPercent">The share of what was left out.</param>
    /// <returns>What is left, until the next call.</returns>
    public List<AICooldownData> GetAICoolDataList(int strength, List<E_AIType>? ignoreList, out int deductPercent)
    {
        deductPercent = 0;
        var table = TableOf(strength);
        if (ignoreList == null)
            return table;
        rest.Clear();
        foreach (var line in table)
        {
            if (ignoreList.Contains(line.aiType))
                deductPercent += line.probaValue;
            else
                rest.Add(line);
        }
        if (deductPercent >= 100)
        {
            rest.Add(table[0]);
            deductPercent -= table[0].probaValue;
        }
        return rest;
    }

    /// <summary>In seconds.</summary>
    public int GetAITempCoolTime(int strength, E_AIType aiType)
    {
        foreach (var line in TableOf(strength))
        {
            if (line.aiType == aiType)
                return line.coolTime;
        }
        return 0;
    }

    /// <summary>Whether the building that it needs stands.</summary>
    public bool CheckCanExcuteAI(E_AIType aiType) =>
        Activity.Of(aiType).Needs is not { } building || Util.IsBuildingOpen(BUILDING_CATEGORY.BC_FUNCTION_BUILDING, building);

    public BUILDING_NAME_ID GetBuildTypeByRelativeAI(E_AIType aiType) => Activity.Of(aiType).Place;

    public E_AIType GetAIByRelativeBuildType(BUILDING_NAME_ID building) => Activity.In(building)?.Type ?? E_AIType.None;

    // Between the bands the table of the weakest holds.
    static int RowOf(int strength) => strength switch
    {
        >= 600 => 115,
        >= 300 and <= 590 => 116,
        >= 110 and <= 290 => 117,
        _ => 118,
    };

    void ForgetChances() => m_aiCooldownDataDict.Clear();

    List<AICooldownData> TableOf(int strength)
    {
        int row = RowOf(strength);
        if (!m_aiCooldownDataDict.TryGetValue(row, out var table))
        {
            // the weight stands in hundredths of a percent
            table = [.. DataTableMgr.GetParameterEntries(row, 0, 1, 3)
                .Select(entry => new AICooldownData((E_AIType)entry[0], (int)MathF.Ceiling(entry[1] / 100f), entry[2]))];
            m_aiCooldownDataDict[row] = table;
        }
        return table;
    }
}
