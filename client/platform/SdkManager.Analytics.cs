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

    /// <summary>These values go with every later event.</summary>
    [LuaBound]
    public void SetAnalyticsSuperPropertiesTable(LuaTable? dataTb, LuaTable? dataTypeTb) => Use(dataTb, dataTypeTb, Analytics.SetProperties);

    /// <summary>Takes a value out of all later events.</summary>
    [LuaBound]
    public void UnsetSuperProperties(string propName, bool isClearAll)
    {
        if (isClearAll)
            Analytics.ClearProperties();
        else if (!string.IsNullOrEmpty(propName))
            Analytics.UnsetProperty(propName);
    }

    /// <summary>Names the installation, for events while nobody is logged in.</summary>
    [LuaBound] public void SetAnalyticsIdentify(string uniqueId) => Analytics.InstallationId = uniqueId;

    /// <summary>Who uses this installation while nobody is logged in.</summary>
    [LuaBound] public string GetAnalyticsIdentifyId() => Analytics.InstallationId;

    [LuaBound] public string GetAnalyticsDeviceId() => Device.UniqueId;

    /// <summary>Events belong to this account from now on; an empty name ends that.</summary>
    [LuaBound]
    public void SetAnalyticsLogin(string account)
    {
        if (string.IsNullOrEmpty(account))
            Analytics.LogOut();
        else
            Analytics.LogIn(account);
    }

    /// <summary>Events have the server's time from now on.</summary>
    /// <param name="serverTime">Milliseconds since 1970.</param>
    [LuaBound] public void SyncAnalyticsTrackTime(long serverTime) => Analytics.Calibrate(serverTime);

    /// <summary>Without it, events are lost.</summary>
    [LuaBound] public void EnableAnalyticsTracking(bool isEnable) => Analytics.Enabled = isEnable;

    /// <summary>The player no longer agrees to be recorded, or does again.</summary>
    [LuaBound]
    public void StopAnalyticsTracking(bool isStop, bool isDeleteUser)
    {
        if (isStop)
            Analytics.OptOut(isDeleteUser);
        else
            Analytics.OptIn();
    }

    /// <summary>Switches the record of the game's use.</summary>
    /// <param name="enableType">0 for events alone, 1 for the player's consent; a larger one also deletes his data when it is taken back.</param>
    [LuaBound]
    public void EnableTracking(bool isEnable, int enableType)
    {
        if (enableType == 0)
            EnableAnalyticsTracking(isEnable);
        else
            StopAnalyticsTracking(!isEnable, isDeleteUser: enableType != 1);
    }

    /// <summary>Whether start, end, crash and installation are recorded by themselves.</summary>
    [LuaBound] public void EnableAutoAnalytics(bool isEnable) => Analytics.AutomaticEvents = isEnable ? AllAutomatic : 0;

    /// <summary>Sets what is known about the player, apart from single events.</summary>
    [LuaBound] public void AnalyticsUserSet(LuaTable? dataTb, LuaTable? dataTypeTb) => Use(dataTb, dataTypeTb, Analytics.SetUser);

    /// <summary>Sets of these values those that are not known yet.</summary>
    [LuaBound] public void AnalyticsUserSetOnce(LuaTable? dataTb, LuaTable? dataTypeTb) => Use(dataTb, dataTypeTb, Analytics.SetUserOnce);

    /// <summary>Adds numbers to what is known about the player.</summary>
    [LuaBound] public void AnalyticsUserAdd(LuaTable? dataTb, LuaTable? dataTypeTb) => Use(dataTb, dataTypeTb, Analytics.AddToUser);

    /// <summary>Adds to lists of what is known about the player.</summary>
    [LuaBound] public void AnalyticsUserAppend(LuaTable? dataTb, LuaTable? dataTypeTb) => Use(dataTb, dataTypeTb, Analytics.AppendToUser);

    /// <summary>Forgets single values about the player.</summary>
    /// <param name="unsetList">Names with commas between them.</param>
    [LuaBound]
    public void AnalyticsUserUnset(string unsetList)
    {
        foreach (string name in (unsetList ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries))
            Analytics.UnsetUser(name);
    }

    /// <summary>Forgets all that is known about the player.</summary>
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
