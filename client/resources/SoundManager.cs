namespace Client;

/// <summary>Plays music and sounds.</summary>
[LuaBound]
public sealed partial class SoundManager : Manager
{
}
