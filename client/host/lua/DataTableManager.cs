namespace Client;

/// <summary>Reads rows of the configuration tables, which live in the scripts.</summary>
[LuaBound]
public sealed partial class DataTableManager : Manager
{
}
