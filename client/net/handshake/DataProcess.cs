/*
 * Sorts received packets between the host and the scripts. Execute wraps OnProcess, so that an
 * exception costs one packet. OnProcess first offers handshake packets to TakeStep, then merges
 * the packet whose number the scripts give for the update message, and passes what is left to
 * Network.OnSocket. That number and the list of special fields are asked of the scripts once and
 * kept until ClearAllData. The session stored at MSG_AUTH_LOGIN_OK is read back in EnterGate, when
 * a later version message comes from a server that is not the login server.
 */
namespace Client;

/// <summary>
/// Looks at each packet first: drives the login, merges the main character's changes, and hands all else to the scripts.
/// </summary>
public sealed class DataProcess
{
    const string UpdateMessage = "MSG_DATA_UPDATE";
    const int NotAsked = -1;

    readonly CharacterUpdate update = new();
    List<int>? m_charDataStrField;
    int charDataProtoId = NotAsked;
    /// <summary>
    /// Number for the failure log; 0 there means that TakeStep was not reached.
    /// </summary>
    int msgId;
    bool mCheckLimit;

    public DataProcess() => new Listeners().On(Event_Name.ClearAllData, OnClearAllData);

    public void SetConnLimit(bool limit) => mCheckLimit = limit;

    public bool GetConnLimit() => mCheckLimit;

    /// <summary>A packet that cannot be handled is dropped; the next one is not concerned.</summary>
    public void Execute(Message message)
    {
        try
        {
            OnProcess(message);
        }
        catch (Exception error)
        {
            EngineLog.Failure($"Protocol Id:{msgId}  Error", error);
        }
    }

    public void OnProcess(Message message)
    {
        msgId = 0;
        if (message.Body is not NetPacket packet || LuaHelper.GetNetManager() is not { } network)
            return;
        // The server list moves the state on to RecvData. From then on the same numbers are
        // ordinary packets, until the state is Connecting again.
        bool isHandshake = packet.State == NetPacketState.Success && Enum.IsDefined((ProtocolMsgType)packet.ID)
            && network.ConnectState == NetConnectState.Connecting;
        if (isHandshake && TakeStep(network, packet))
            return;

        // The server list comes before the scripts know the character, so they are not asked for its message then.
        if (!isHandshake || packet.ID != (int)ProtocolMsgType.MSG_AUTH_SERVER_LIST)
        {
            // Ask throws when the scripts give no answer; the number then stays NotAsked and the
            // next packet asks again.
            if (charDataProtoId == NotAsked)
                charDataProtoId = Convert.ToInt32(Ask("Game.GetProtocolIdByName", UpdateMessage)[0]);
            if (packet.ID == charDataProtoId)
            {
                MergeCharacter(packet.ByteBuffer);
                return;
            }
        }
        // The heartbeat is only announced here and still goes on to the scripts.
        if (packet is { State: NetPacketState.Success, ID: (int)ProtocolMsgType.MSG_SYSTEM_HEARTBEAT })
            MsgEvent.Broadcast(Event_Name.OnRecvPingPong);
        if (LuaHelper.GetLuaManager()?.Lua is { } lua && lua.Begin("Network.OnSocket", out var call))
            call.With(network.ConnectState).With(packet.State).With(packet.ID).With(packet).Run();
    }

    /// <summary>Whether the step of the login ends here and the scripts do not hear of the packet.</summary>
    bool TakeStep(NetworkManager network, NetPacket packet)
    {
        msgId = packet.ID;
        switch ((ProtocolMsgType)packet.ID)
        {
            case ProtocolMsgType.MSG_AUTH_LOGIN_OK:
                // The cast keeps the bits, and EnterGate casts back: 4000000000 is stored as
                // -294967296 and comes out as 4000000000.
                Util.SetInt("UserLoginSession", (int)packet.ByteBuffer.ReadUInt32());
                packet.ByteBuffer.ReadUInt32(); // the session's end
                packet.ByteBuffer.ReadString(); // its token
                // EnterGate does nothing until this is set.
                network.IsAuthLoginSuccess = true;
                network.ServerType = NetServerType.Login;
                return false;
            case ProtocolMsgType.MSG_AUTH_SERVER_LIST:
                network.ConnectState = NetConnectState.RecvData;
                return false;
            // Login server and gate both send this message, so the server type decides which login
            // follows.
            case ProtocolMsgType.MSG_AUTH_VESION_OK:
                if (network.ServerType == NetServerType.Login)
                    LogIn();
                else
                    EnterGate(network);
                return true;
            default:
                return false;
        }
    }

    static void LogIn()
    {
        string password = Util.GetString("UserPassword");
        if (password == "")
            password = BuildSettings.DefaultLoginPassword;
        Util.CallMethod("Game.OnReqAuthLoginServerLogin", Util.GetString("UserAccount"), Util.md5(password));
    }

    static void EnterGate(NetworkManager network)
    {
        LogUtil.Log($"网关服--》请求账号密码登录:{network.IsAuthLoginSuccess}    {network.ServerType}    msgType:{ProtocolMsgType.MSG_AUTH_VESION_OK}");
        if (!network.IsAuthLoginSuccess)
            return;
        AppConst.UserLoginSession = (uint)Util.GetInt("UserLoginSession");
        AppConst.UserAccount = Util.GetString("UserAccount");
        Util.CallMethod("Game.OnReqAuthGateServerLogin", AppConst.UserLoginSession, AppConst.UserAccount);
    }

    /// <summary>
    /// Read takes the mask and the new values, the scripts write the character as they know it, and
    /// Merge copies that field by field with the new values put in. A first mask byte of 5 (binary
    /// 101) marks fields 0 and 2, which take the first and second value; the other fields of that
    /// byte keep their old ones.
    /// </summary>
    void MergeCharacter(ByteBuffer body)
    {
        update.Read(body);
        m_charDataStrField ??= [.. Ask("MainCharData.GetStrFieldEnumValue", null).Select(Convert.ToInt32)];
        var old = (ByteBuffer)Ask("MainCharData.WriteFromStream", null)[0]!;
        update.Merge(old, m_charDataStrField);

        // The scripts read the merged stream and return object id, name, school level and party
        // end time, in that order. Without an answer the global data stays as it was.
        object?[]? character = Util.CallMethod("MainCharData.ReadFromStream", update.Merged, update.Changed);
        if (character != null)
        {
            var state = QVGlobalData.Instance;
            state.charOid = Convert.ToUInt32(character[0]);
            state.charName = Convert.ToString(character[1]);
            state.schoolLevel = Convert.ToInt32(character[2]);
            state.schoolparty_endtime = Convert.ToUInt32(character[3]);
        }
        if (update.DropsEnterRequest)
            Util.CallMethod("Game.RemoveEnterReqPacket", charDataProtoId);
        old.Reset();
    }

    /// <summary>
    /// Both answers are forgotten together, so the next packets ask the scripts anew.
    /// </summary>
    void OnClearAllData()
    {
        charDataProtoId = NotAsked;
        m_charDataStrField = null;
    }

    /// <summary>For functions whose answer is needed.</summary>
    static object?[] Ask(string function, object? argument) =>
        Util.CallMethod(function, argument) ?? throw new InvalidOperationException($"The scripts have no {function}, or it gave no value.");
}
