namespace Client;

/// <summary>Reads rows of the configuration tables, which live in the scripts. Whoever gets a row disposes it.</summary>
public sealed partial class DataTableManager : Manager
{
    public LuaTable? GetData(int id, string dataName) => Util.CallMethod("DataTableManager.GetData", id, dataName)?[0] as LuaTable;
}
