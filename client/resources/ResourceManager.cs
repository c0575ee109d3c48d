namespace Client;

/// <summary>Loads assets for scripts and scenes.</summary>
[LuaBound]
public sealed partial class ResourceManager : Manager
{
}
