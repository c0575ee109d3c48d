namespace Client;

/// <summary>What the scripts ask of services that live elsewhere.</summary>
static partial class Util
{
    /// <summary>Where the next step of <see cref="ClearDestroyComponent"/> begins.</summary>
    public static int curClearSetpIndex;

    /// <summary>At once, whatever uses the bundle.</summary>
    [LuaBound]
    public static void UnloadUnuseAssetBundle(string abName, bool unloadAllObjects) =>
        LuaHelper.GetResManager()!.UnloadUnuseAssetBundle(abName, unloadAllObjects);

    /// <summary>Tells the channel the player's level.</summary>
    [LuaBound]
    public static void UpdateRoleLevel(int level) => LuaHelper.GetSdkMananger()?.UpdateRoleLevel(level, 0);

    /// <summary>An order that the game's server has placed with another shop on the phone.</summary>
    [LuaBound]
    public static void OnRecvPlaceOrderResult(string reusltStr) => LuaHelper.GetSdkMananger()!.OnRecvPlaceOrderResult(reusltStr);

    [LuaBound]
    public static string GetDeviceIndentifier() => LuaHelper.GetDeviceManager()!.DeviceIdentifier;

    /// <summary>The same as GetDeviceIndentifier.</summary>
    [LuaBound]
    public static string GetSdkDeviceIndentifier() => LuaHelper.GetDeviceManager()!.SdkDeviceIdentifier;

    [LuaBound]
    public static string GetMacAddress() => LuaHelper.GetDeviceManager()!.DeviceMacAddress;

    /// <summary>Whether the phone lets the game do something, by the phone's name for it.</summary>
    /// <param name="isAwakePermiss">The player is asked for it when it is missing.</param>
    [LuaBound]
    public static bool IsPermissionGranted(string permissionsName, bool isAwakePermiss) =>
        LuaHelper.GetDeviceManager()!.IsPermissionGranted(permissionsName, isAwakePermiss);

    /// <summary>Takes objects that have ended out of the scripts' reach: all of them, or so many places further each time.</summary>
    /// <param name="setp">-1 for all.</param>
    [LuaBound]
    public static void ClearDestroyComponent(int setp)
    {
        if (LuaHelper.GetLuaManager()?.Lua?.Objects is not { } objects)
            return;
        if (setp == -1)
            (curClearSetpIndex, setp) = (0, objects.SlotCount);
        for (int end = curClearSetpIndex + setp; curClearSetpIndex < end; curClearSetpIndex++)
        {
            if (curClearSetpIndex >= objects.SlotCount)
            {
                curClearSetpIndex = 0;
                return;
            }
            if (objects.At(curClearSetpIndex) is { } target && !IsUsable(target))
                objects.Release(curClearSetpIndex);
        }
    }

    static bool IsUsable(object target) => target switch
    {
        SceneObject or Transform => ((EngineObject)target).IsAlive(),
        UIGraph or UIGroup => target is UIElement element && (element.Display != null || element.Parent != null),
        UIElement element => IsShown(element),
        Listener listener => IsShown(listener.Owner),
        ObjectWrapper wrapper => wrapper.Owner != null,
        Controller controller => IsShown(controller.Parent),
        _ => true,
    };

    static bool IsShown(UIElement? element) => element?.Display?.HasEnded == false;
}
