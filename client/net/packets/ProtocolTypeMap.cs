namespace Client;

/// <summary>Which messages have a packet class of their own, and the end of its name.</summary>
public sealed class ProtocolTypeMap
{
    readonly Dictionary<ProtocolMsgType, string> names = new()
    {
        [ProtocolMsgType.MSG_AUTH_LOGIN_OK] = "LoginOk",
        [ProtocolMsgType.MSG_AUTH_SERVER_LIST] = "RegionServerList",
        [ProtocolMsgType.MSG_AUTH_VESION_OK] = "VersionOk",
        [ProtocolMsgType.MSG_SYSTEM_HEARTBEAT] = "SystemHeartBeat",
    };

    public static ProtocolTypeMap Instance { get; } = new();

    public string? GetProtocolPacketName(ProtocolMsgType type)
    {
        if (names.TryGetValue(type, out string? name))
            return name;
        LogUtil.LogError($"Not found protocol map name: {(int)type}");
        return null;
    }
}

/// <summary>The messages that the host itself knows; all others are the scripts'.</summary>
public enum ProtocolMsgType
{
    MSG_SYSTEM_HEARTBEAT = 31,
    MSG_AUTH_LOGIN_OK = 901,
    MSG_AUTH_SERVER_LIST = 904,
    MSG_AUTH_VESION_OK = 905,
}
