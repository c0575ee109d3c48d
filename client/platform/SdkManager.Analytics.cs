namespace Client;

// What the game tells about its use. Tables of properties hold keys and values by turns.
public sealed partial class SdkManager
{
    /// <summary>Start and end, crash, installation: one bit for each.</summary>
    const int AllAutomatic = 1 | 2 | 16 | 32;

    /// <summary>Records an event of the host itself.</summary>
    public void SendAnalyticsTrack(string eventName, Dictionary<string, object?>? data) => Analytics.Track(eventName, data);

    /// <param name="dataTypeTb">"list" for those keys whose text is a list with commas.</param>
    /// <param name="specDateTime">The event's own time in ticks; now, when it is 0.</param>
    [LuaBound]
    public void SendAnalyticsTrack(string eventName, LuaTable? dataTb, LuaTable? dataTypeTb, long specDateTime)
    {
        using (dataTb)
        using (dataTypeTb)
        {
            var data = dataTb == null ? null : ParsingAnalyticsData(dataTb, dataTypeTb);
            Util.Log($"SdkManager.SendAnalyticsTrack:{eventName}{(data == null ? "" : "   PropertiesCnt:" + data.Count)}");
            Analytics.Track(eventName, data, specDateTime == 0 ? null : new DateTime(specDateTime));
        }
    }

    /// <summary>The next event of this name carries the seconds until then.</summary>
    [LuaBound]
    public void SendAnalyticsTimeEvent(string eventName)
    {
        Util.Log("SdkManager.SendAnalyticsTimeEvent:" + eventName);
        Analytics.StartTimer(eventName);
    }

    /// <summary>Goes with every later event.</summary>
    [LuaBound]
    public void SetAnalyticsSuperProperties(string propName, object? value)
    {
        Util.Log($"SdkManager.SetAnalyticsSuperProperties:{propName}   value:{value}");
        Analytics.SetProperties(new Dictionary<string, object?> { [propName] = value });
    }

    [LuaBound]
    public void SetAnalyticsSuperPropertiesTable(LuaTable? dataTb, LuaTable? dataTypeTb) => Use(dataTb, dataTypeTb, Analytics.SetProperties);

    [LuaBound]
    public void UnsetSuperProperties(string propName, bool isClearAll)
    {
        if (isClearAll)
            Analytics.ClearProperties();
        else if (!string.IsNullOrEmpty(propName))
            Analytics.UnsetProperty(propName);
    }

    [LuaBound] public void SetAnalyticsIdentify(string uniqueId) => Analytics.InstallationId = uniqueId;

    [LuaBound] public string GetAnalyticsIdentifyId() => Analytics.InstallationId;

    [LuaBound] public string GetAnalyticsDeviceId() => Device.UniqueId;

    [LuaBound]
    public void SetAnalyticsLogin(string account)
    {
        if (string.IsNullOrEmpty(account))
            Analytics.LogOut();
        else
            Analytics.LogIn(account);
    }

    [LuaBound] public void SyncAnalyticsTrackTime(long serverTime) => Analytics.Calibrate(serverTime);

    [LuaBound] public void EnableAnalyticsTracking(bool isEnable) => Analytics.Enabled = isEnable;

    [LuaBound]
    public void StopAnalyticsTracking(bool isStop, bool isDeleteUser)
    {
        if (isStop)
            Analytics.OptOut(isDeleteUser);
        else
            Analytics.OptIn();
    }

    /// <param name="enableType">0 for events alone, 1 for the player's consent; a larger one also deletes his data when it is taken back.</param>
    [LuaBound]
    public void EnableTracking(bool isEnable, int enableType)
    {
        if (enableType == 0)
            EnableAnalyticsTracking(isEnable);
        else
            StopAnalyticsTracking(!isEnable, isDeleteUser: enableType != 1);
    }

    [LuaBound] public void EnableAutoAnalytics(bool isEnable) => Analytics.AutomaticEvents = isEnable ? AllAutomatic : 0;

    [LuaBound] public void AnalyticsUserSet(LuaTable? dataTb, LuaTable? dataTypeTb) => Use(dataTb, dataTypeTb, Analytics.SetUser);

    [LuaBound] public void AnalyticsUserSetOnce(LuaTable? dataTb, LuaTable? dataTypeTb) => Use(dataTb, dataTypeTb, Analytics.SetUserOnce);

    [LuaBound] public void AnalyticsUserAdd(LuaTable? dataTb, LuaTable? dataTypeTb) => Use(dataTb, dataTypeTb, Analytics.AddToUser);

    [LuaBound] public void AnalyticsUserAppend(LuaTable? dataTb, LuaTable? dataTypeTb) => Use(dataTb, dataTypeTb, Analytics.AppendToUser);

    /// <param name="unsetList">Names with commas between them.</param>
    [LuaBound]
    public void AnalyticsUserUnset(string unsetList)
    {
        foreach (string name in (unsetList ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries))
            Analytics.UnsetUser(name);
    }

    [LuaBound] public void AnalyticsUserDelete() => Analytics.DeleteUser();

    static void Use(LuaTable? dataTb, LuaTable? dataTypeTb, Action<Dictionary<string, object?>> operation)
    {
        if (dataTb == null)
            return;
        using (dataTb)
        using (dataTypeTb)
        {
            if (ParsingAnalyticsData(dataTb, dataTypeTb) is { Count: > 0 } data)
                operation(data);
        }
    }

    static Dictionary<string, object?> ParsingAnalyticsData(LuaTable dataTb, LuaTable? dataTypeTb)
    {
        var data = new Dictionary<string, object?>();
        object?[] pairs = dataTb.ToArray() ?? [];
        if (pairs.Length > 0)
            EngineLog.Plain("ParsingAnalyticsData解析的长度:::" + pairs.Length);
        for (int i = 0; i + 1 < pairs.Length; i += 2)
        {
            string key = pairs[i]?.ToString() ?? "";
            if (data.ContainsKey(key))
                continue;
            string? type = dataTypeTb?[key]?.ToString();
            if (type is null or "list")
                data.Add(key, type == null ? pairs[i + 1] : pairs[i + 1]?.ToString()?.Split(',', StringSplitOptions.RemoveEmptyEntries).ToList());
            else
                EngineLog.Error("SdkManager.ParsingAnalyticsData-->解析到一个不支持的数据类型:" + type);
            Util.Log($"SdkManager.ParsingAnalyticsData:{key}   value:{pairs[i + 1]}");
        }
        return data;
    }
}
