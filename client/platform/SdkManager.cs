namespace Client;

/// <summary>Speaks with the channel's login and shop, and tells about the use of the game.</summary>
[LuaBound]
public sealed partial class SdkManager : Manager
{
    ChannelSDKListener? m_listener;

    /// <summary>Lets the channel start. Its answer goes to the scripts.</summary>
    public void InitSDK() => m_listener = m_listener.OrNull() ?? Object.GetOrAdd<ChannelSDKListener>();

    /// <summary>Records an event of the host itself.</summary>
    public void SendAnalyticsTrack(string eventName, Dictionary<string, object?>? data) => Analytics.Track(eventName, data);

    /// <param name="dataTb">Keys and values by turns.</param>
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

    static Dictionary<string, object?> ParsingAnalyticsData(LuaTable dataTb, LuaTable? dataTypeTb)
    {
        var data = new Dictionary<string, object?>();
        object?[] pairs = dataTb.ToArray() ?? [];
        for (int i = 0; i + 1 < pairs.Length; i += 2)
        {
            string key = pairs[i]?.ToString() ?? "";
            if (data.ContainsKey(key))
                continue;
            string? type = dataTypeTb?[key]?.ToString();
            if (type is not (null or "list"))
            {
                EngineLog.Error("SdkManager.ParsingAnalyticsData-->解析到一个不支持的数据类型:" + type);
                continue;
            }
            data.Add(key, type == null ? pairs[i + 1] : pairs[i + 1]?.ToString()?.Split(',', StringSplitOptions.RemoveEmptyEntries).ToList());
        }
        return data;
    }
}
