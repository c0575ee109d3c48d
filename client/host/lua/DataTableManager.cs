namespace Client;

/// <summary>
/// Reads the configuration tables, which live in the scripts. Each row is a table of the scripts: whoever gets one disposes
/// it. Nothing for what is not there.
/// </summary>
public sealed partial class DataTableManager : Manager
{
    const string TextTable = "ClientTextTemplate", TextField = "szMsgContent";

    public LuaTable? GetData(int id, string dataName) => Ask("DataTableManager.GetData", id, dataName);

    public LuaTable? GetData(uint id, string dataName) => Ask("DataTableManager.GetData", id, dataName);

    /// <summary>A table that stands in a field of the row.</summary>
    public LuaTable? GetData(int id, string dataName, string fieldName) => Ask("DataTableManager.GetData", id, dataName, fieldName);

    /// <summary>A table that stands below the row.</summary>
    public LuaTable? GetDeepData(int id, string dataName, object param1, object param2) =>
        Ask("DataTableManager.GetDeepValue", id, dataName, param1, param2);

    public LuaTable? GetDeepData(int id, string dataName, object param1, object param2, object param3) =>
        Ask("DataTableManager.GetDeepValue", id, dataName, param1, param2, param3);

    /// <summary>All rows by their ids.</summary>
    public LuaTable? GetAllData(string dataName) => Ask("DataTableManager.GetAllData", dataName);

    public object? GetValueByField(int id, string dataName, string fieldName)
    {
        using var row = GetData(id, dataName);
        object? value = row?[fieldName];
        if (value == null)
            Util.Log($"Not found value in table:{dataName} id:{id} fieldName{fieldName}");
        return value;
    }

    /// <summary>A text that players read; empty when there is none of that number.</summary>
    public string GetValueByTextTemplate(int tempId) => Convert.ToString(GetValueByField(tempId, TextTable, TextField)) ?? "";

    public int GetDataCount(string dataName) =>
        Util.CallMethod("DataTableManager.GetDataCount", dataName) is [double count, ..] ? Convert.ToInt32(count) : 0;

    static LuaTable? Ask(string function, params ReadOnlySpan<object?> arguments)
    {
        var results = Util.CallMethod(function, arguments);
        foreach (object? unwanted in results.AsSpan(Math.Min(results?.Length ?? 0, 1)))
            (unwanted as LuaReference)?.Dispose();
        if (results?[0] is LuaTable table)
            return table;
        (results?[0] as LuaReference)?.Dispose();
        return null;
    }
}
