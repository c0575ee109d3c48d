namespace Client;

/// <summary>Opens the scripts' panels.</summary>
[LuaBound]
public sealed partial class PanelManager : Manager
{
}
