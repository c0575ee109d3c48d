namespace Client;

/// <summary>Talks to the game's servers.</summary>
[LuaBound]
public sealed partial class NetworkManager : Manager
{
}
