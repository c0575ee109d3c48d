namespace Client;

/// <summary>Brings units into scenes.</summary>
[LuaBound]
public sealed partial class SpawnerManager : Manager
{
}
