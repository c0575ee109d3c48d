namespace Client;

/// <summary>Starts the game and follows its life.</summary>
[LuaBound]
public sealed partial class GameManager : Manager
{
}
