namespace Client;

/// <summary>Loads scenes.</summary>
[LuaBound]
public sealed partial class SceneManager : Manager
{
}
