namespace Client;

/// <summary>Runs the disciples' activities.</summary>
[LuaBound]
public sealed partial class PlayerAIManager : Manager
{
}
