namespace Client;

/// <summary>Owns the scripts.</summary>
[LuaBound]
public sealed partial class LuaManager : Manager
{
}
