namespace Client;

/// <summary>Knows the device: its notch, its clock and battery, and the phone's side of the program. Scripts ask <see cref="Util"/> for it.</summary>
public sealed partial class DeviceInfoManager : Manager
{
    readonly Listeners listeners = new();
    Rect m_safeArea;
    bool m_isGetSafeArea, m_isSendPing;
    float m_lastTimer_ping;

    /// <summary>What every call outside the program goes through.</summary>
    public static IMainActivity GetCurActivity() =>
        Device.Activity ??= new DesktopActivity(BuildSettings.ChannelAccount, BuildSettings.ChannelToken);

    /// <summary>Takes the phone's own first picture away, when the program has one to show.</summary>
    public static void HideStartSplash()
    {
        var activity = GetCurActivity();
        EngineLog.Plain("HideStartSplash----->>>>" + activity);
        activity.Call("onHideSplash");
    }

    /// <summary>The screen without the notch, in pixels.</summary>
    public Rect GetDeviceSafeArea() => m_safeArea;

    public bool IsNotchDevice() => m_safeArea.X > 0;

    public void ApplySafeArea()
    {
        var activity = GetCurActivity();
        float notch = activity.Call<bool>("IsNotchDevice") ? activity.Call<int>("GetStatusBarHeight") : 0;
        m_safeArea = new Rect(notch, 0, App.Form.Window.Width, App.Form.Window.Height);
    }

    /// <summary>A random text that stays the same for this installation.</summary>
    public string DeviceIdentifier => Device.UniqueId;

    public string SdkDeviceIdentifier => Device.UniqueId;

    public string DeviceModel => Device.Model;

    public string DeviceMacAddress
    {
        get
        {
            string address = GetCurActivity().Call<string>("GetMacAddress");
            Util.Log("获取到设备的MacAddress:::" + address);
            return address;
        }
    }

    /// <summary>The phone's own name for the device.</summary>
    public string DevIdentifier() => GetCurActivity().Call<string>("GetDeviceIdentifier");

    /// <summary>What cannot be asked is not allowed.</summary>
    /// <param name="isAwakePermiss">The player is asked when it is missing; his answer comes later, to the scripts.</param>
    public bool IsPermissionGranted(string permissionsName, bool isAwakePermiss)
    {
        try
        {
            bool isGranted = GetCurActivity().Call<bool>("IsPermissionGranted", permissionsName, isAwakePermiss);
            EngineLog.Plain($"检查的权限是否授权过了:{permissionsName}  {isAwakePermiss}  {isGranted}");
            return isGranted;
        }
        catch (Exception error)
        {
            EngineLog.Warning($"The permission {permissionsName} cannot be asked for: {error.Message}");
            return false;
        }
    }

    [ByName]
    public void OnReqPermissionResult(string result) => Util.CallMethod("Game.OnReqPermissionResult", result);

    protected override void OnFirstFrame()
    {
        EngineLog.Plain("DeviceinfoMgr.Start");
        ApplySafeArea();
        m_isGetSafeArea = IsNotchDevice();
        EngineLog.Plain("是否是刘海,异形屏设备--------：" + m_isGetSafeArea);
        if (m_isGetSafeArea)
            listeners.On(Event_Name.OnRecvPingPong, OnRecvPingPong);
        listeners.On(Event_Name.ClearAllData, ForgetWidgets);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        listeners.End();
    }
}
