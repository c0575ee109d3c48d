namespace Client;

/// <summary>Knows the device.</summary>
[LuaBound]
public sealed partial class DeviceInfoManager : Manager
{
}
