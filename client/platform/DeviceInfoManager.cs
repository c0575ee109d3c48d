namespace Client;

/// <summary>Knows the device: its notch, its clock and battery, and the phone's side of the program. Scripts ask <see cref="Util"/> for it.</summary>
public sealed partial class DeviceInfoManager : Manager
{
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

    /// <summary>A heartbeat goes out; its answer tells how good the connection is, where that is shown.</summary>
    public void SetSendPingTime()
    {
        if (m_isGetSafeArea)
            (m_lastTimer_ping, m_isSendPing) = (Clock.Real, true);
    }

    protected override void OnFirstFrame()
    {
        EngineLog.Plain("DeviceinfoMgr.Start");
        ApplySafeArea();
        m_isGetSafeArea = IsNotchDevice();
        EngineLog.Plain("是否是刘海,异形屏设备--------：" + m_isGetSafeArea);
        MsgEvent.AddListener(Event_Name.ClearAllData, ForgetWidgets);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        MsgEvent.RemoveListener(Event_Name.ClearAllData, ForgetWidgets);
    }
}
