namespace Client;

// Battery, signal and the delay of the connection.
public sealed partial class DeviceInfoManager
{
    const int batteryMaxCell = 100, Full = 100, UnknownBattery = 50;
    const string SignalClass = "GetWIFIRssi";

    int m_averagePing;

    /// <summary>In percent.</summary>
    public float GetBatteryLevel()
    {
        if (Device.Kind != DeviceKind.Android)
            return Full;
        var (level, scale) = Device.Battery;
        return level < 0 || scale <= 0 ? UnknownBattery : (float)level / scale * Full;
    }

    public int GetBatteryCellNum() => Device.IsPhone ? (int)MathF.Ceiling(GetBatteryLevel() / (Full / batteryMaxCell)) : batteryMaxCell;

    /// <summary>0 to 3.</summary>
    public int GetWIFISignalStrength() => LevelOf(CallStatic(SignalClass, "GetWIFISignalStrength"));

    /// <summary>1 to 5.</summary>
    public int GetTeleSignalStrength() => LevelOf(CallStatic(SignalClass, "GetTeleSignalStrength"));

    /// <summary>Asks a class of the phone's side; 0 when it has no answer.</summary>
    public int CallStatic(string className, string methodName, params object?[] args)
    {
        if (className == "" || methodName == "")
            return 0;
        try
        {
            return Device.CallStatic(className, methodName, args);
        }
        catch (Exception error)
        {
            Util.LogWarning(error.Message);
            return 0;
        }
    }

    /// <summary>How quickly the server answers, from 0 to 4, the best.</summary>
    public int CalcuAveragePing()
    {
        if (m_isSendPing)
            m_averagePing = (int)((Clock.Real - m_lastTimer_ping) * 1000);
        return m_averagePing switch { >= 500 => 0, >= 300 => 1, >= 200 => 2, >= 100 => 3, _ => 4 };
    }

    /// <summary>A heartbeat goes out; its answer tells how good the connection is, where that is shown.</summary>
    public void SetSendPingTime()
    {
        if (m_isGetSafeArea)
            (m_lastTimer_ping, m_isSendPing) = (Clock.Real, true);
    }

    void OnRecvPingPong()
    {
        CalcuAveragePing();
        RefreshSignal();
        m_isSendPing = false;
    }

    /// <summary>Of a wireless network a level, of a carrier a strength in dBm.</summary>
    static int LevelOf(int value) => Util.IsWifi ? Math.Clamp(value, 0, 3) : value switch { > -85 => 5, > -95 => 4, > -105 => 3, > -115 => 2, _ => 1 };
}
