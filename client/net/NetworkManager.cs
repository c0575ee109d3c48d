namespace Client;

// The road of a message from a server: SocketConnect reads it on another thread, FrameCutter cuts it out of the stream,
// PacketQueue brings it to the main thread. There MonoUpdate sends it through the facade to DataProcess, and what that does not
// deal with itself goes to "Network.OnSocket" in content/scripts/Net/Network.lua: it reads the body as Protocol/Messages.lua says,
// and calls whoever asked for the message with Network.On. The way out is Network.Send, WriteMessage, SocketConnect.Send.
// A new message needs a line in Protocol/Messages.lua, and for the practice server one in practice/messages/MessageId.cs and an
// answer in one of the services beside it.

/// <summary>
/// Talks to the game's servers: connects, sends, and hands each frame some of the packets that have arrived to
/// <see cref="DataProcess"/>. What people get wrong: messages go to the server of <see cref="ServerType"/> and are dropped
/// while there is none.
/// </summary>
[LuaBound]
public sealed partial class NetworkManager : Manager
{
    readonly Listeners listeners = new();
    readonly SocketConnect m_gameSocket, m_loginSocket, m_commSocket;

    public NetworkManager()
    {
        m_gameSocket = new SocketConnect(this, NetServerType.Gate);
        m_loginSocket = new SocketConnect(this, NetServerType.Login);
        m_commSocket = new SocketConnect(this, NetServerType.Comm);
    }

    /// <summary>How many packets a frame handles. The rest waits, in order.</summary>
    public int packetCntFrame { get; set; } = 10;

    /// <summary>Login while logging in, Gate in the game, None without a connection.</summary>
    public NetServerType ServerType { get; set; }

    /// <summary>The login server has accepted the account.</summary>
    public bool IsAuthLoginSuccess { get; set; }

    /// <summary>How far the connection to the server of ServerType is.</summary>
    public NetConnectState ConnectState
    {
        get => HandshakeSocket.ConnectState;
        set => HandshakeSocket.ConnectState = value;
    }

    /// <summary>Connected to the gate, behind which the game is.</summary>
    public bool IsGameServerConnect => m_gameSocket.IsUp;
    /// <summary>Connected to the server that all schools share.</summary>
    public bool IsCommonServerConnect => m_commSocket.IsUp;

    /// <summary>The login server has gone without a word. One that refuses somebody may leave too, but says so first.</summary>
    bool IsLoginLost => ServerType == NetServerType.Login && !m_loginSocket.HasSpoken && (m_loginSocket.IsSocketDis || m_loginSocket.IsBroken);

    SocketConnect HandshakeSocket => ServerType == NetServerType.Login ? m_loginSocket : m_gameSocket;

    protected override void OnFirstFrame() => listeners.On(Event_Name.ClearAllData, OnClearAllData);

    /// <summary>A server in this process has taken in so many messages, and does not answer the last one now.</summary>
    internal void HearNothing(NetServerType server, int messages) => (server switch
    {
        NetServerType.Login => m_loginSocket,
        NetServerType.Comm => m_commSocket,
        _ => m_gameSocket,
    }).HearNothing(messages);

    public void OnInit() => Util.CallMethod("Network.Start");

    /// <summary>Ends the scripts' module "Network".</summary>
    public void Unload() => Util.CallMethod("Network.Unload");

    /// <summary>Which server the next messages go to: the login or the gate.</summary>
    /// <param name="type">2 for the login, 3 for the gate.</param>
    public void ChangeServerType(int type) => ServerType = (NetServerType)type;

    public void SendConnect(NetServerType type) => SendConnect(type, AppConst.SocketAddress, AppConst.SocketPort);

    /// <summary>Connects to the server of a role. Going to the gate ends the login connection, and the other way round.</summary>
    public void SendConnect(NetServerType type, string address, int port)
    {
        switch (type)
        {
            case NetServerType.Comm:
                m_commSocket.StartConnect(address, port);
                break;
            case NetServerType.Gate:
                m_loginSocket.OnRemove();
                ServerType = type;
                m_gameSocket.StartConnect(address, port);
                break;
            case NetServerType.Login:
                m_gameSocket.Close();
                ServerType = type;
                m_loginSocket.StartConnect(address, port);
                break;
        }
    }

    /// <summary>Ends all three connections. What they have brought and nobody has looked at yet belongs to a session that has ended.</summary>
    /// <param name="isNotify">Whether the scripts are told.</param>
    public void CloseConnect(bool isNotify)
    {
        LogUtil.LogWarning("Connection was closed by the client");
        m_gameSocket.Close();
        m_loginSocket.Close();
        m_commSocket.Close();
        IsAuthLoginSuccess = false;
        ServerType = NetServerType.None;
        while (DequeuePacket() is { } packet)
            AddFreeNetPacket(packet);
        while (DequeuePushPacket() is { } packet)
            AddFreeNetPacket(packet);
        if (isNotify)
            Util.CallMethod("Network.OnDisconnect");
    }

    /// <summary>Does nothing. Scripts may still call it.</summary>
    public static void AddEvent(int type, object? data) { }

    public override void MonoUpdate()
    {
        if (CheckConnect(m_commSocket))
            Util.CallMethod("Game.OnReqAuthChatServerLogin", AppConst.UserLoginSession, AppConst.UserAccount);
        if (CheckConnect(m_loginSocket))
            Util.CallMethod("Game.OnReqAuthProtocolVersion");
        if (CheckConnect(m_gameSocket))
            Util.CallMethod("Game.OnReqAuthProtocolVersion");

        for (int round = 0; round < packetCntFrame; round++)
        {
            Dispatch(DequeuePacket());
            Dispatch(DequeuePushPacket());
        }
        if (IsLoginLost)
        {
            m_loginSocket.OnRemove();
            m_loginSocket.IsSocketDis = false;
            Util.CallMethod("Network.OnConnectFailure", NetServerType.Login);
        }
        CheckLosses();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        m_gameSocket.OnRemove();
        m_commSocket.OnRemove();
        m_loginSocket.OnRemove();
        listeners.End();
        LogUtil.Log("~NetworkManager was destroy");
    }

    /// <summary>Whether a connection stands now that did not before. When there was none to be had, the scripts are told.</summary>
    static bool CheckConnect(SocketConnect socket)
    {
        socket.Step();
        bool isConnected = socket.isCheckConnectSuccess;
        socket.isCheckConnectSuccess = false;
        if (socket.isCheckConnectFailure)
        {
            socket.isCheckConnectFailure = false;
            Util.CallMethod("Network.OnConnectFailure", socket.ServerType);
        }
        return isConnected;
    }

    void CheckLosses()
    {
        if (m_gameSocket.IsSocketDis || m_gameSocket.IsBroken)
        {
            (m_gameSocket.IsSocketDis, m_gameSocket.IsBroken) = (false, false);
            LogUtil.Log("NetworkManager.CloseConnect------>" + m_gameSocket.ConnectState);
            OnClearAllData();
        }
        bool isCommonLost = m_commSocket.IsCheckReconnect || (m_commSocket.IsBroken && IsGameServerConnect);
        (m_commSocket.IsCheckReconnect, m_commSocket.IsBroken) = (false, false);
        if (isCommonLost)
            Util.CallMethod("ReConnectCtrl.StartConnectCommonServer");
    }

    void Dispatch(NetPacket? packet)
    {
        if (packet != null)
            facade.Send("DispatchMessage", packet);
    }

    void OnClearAllData() => CloseConnect(true);
}
