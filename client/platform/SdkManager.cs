namespace Client;

/// <summary>Speaks with the channel's login and shop.</summary>
[LuaBound]
public sealed partial class SdkManager : Manager
{
}
