namespace Client;

/// <summary>The messages that the host itself knows; all others are the scripts'.</summary>
public enum ProtocolMsgType
{
    MSG_SYSTEM_HEARTBEAT = 31,
    MSG_AUTH_LOGIN_OK = 901,
    MSG_AUTH_SERVER_LIST = 904,
    MSG_AUTH_VESION_OK = 905,
}
