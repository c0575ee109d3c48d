using System.Net;
using System.Net.Sockets;

namespace Client;

/// <summary>
/// The connection to the server of one role. Everything that arrives does so on other threads, which only queue packets and
/// set flags; <see cref="NetworkManager"/> looks at the flags each frame. What a connection replaced by a newer one still
/// brings is dropped.
/// </summary>
public sealed partial class SocketConnect(NetworkManager m_networkMgr, NetServerType m_serverType)
{
    const int TimeOut = 1000;

    readonly Lock gate = new();
    readonly AwaitedAnswer answer = new();
    volatile TcpClient? m_client;
    FrameCutter mRecvStream = new();
    Task writes = Task.CompletedTask;
    int sent;

    /// <summary>Set when the connection stands, until the scripts have been told.</summary>
    public volatile bool isCheckConnectSuccess;

    /// <summary>Set when there was no connection to be had, until the scripts have been told.</summary>
    public volatile bool isCheckConnectFailure;

    volatile bool isSocketDis, isCheckReconnect, isBroken, hasSpoken;

    public NetConnectState ConnectState { get; set; } = NetConnectState.DisConnect;
    public NetServerType ServerType => m_serverType;

    /// <summary>The server has ended the connection.</summary>
    public bool IsSocketDis
    {
        get => isSocketDis;
        set => isSocketDis = value;
    }

    /// <summary>The server has ended the connection while the gate was up.</summary>
    public bool IsCheckReconnect
    {
        get => isCheckReconnect;
        set => isCheckReconnect = value;
    }

    /// <summary>The connection was given up because of a failure.</summary>
    internal bool IsBroken
    {
        get => isBroken;
        set => isBroken = value;
    }

    /// <summary>Anything has come from the server since it was connected to.</summary>
    internal bool HasSpoken => hasSpoken;

    internal bool IsUp => !IsSocketDis && ConnectState != NetConnectState.DisConnect;

    public void OnRegister() => mRecvStream = new FrameCutter();

    public void OnRemove() => Close();

    public void StartConnect() => StartConnect(AppConst.SocketAddress, AppConst.SocketPort);

    /// <summary>Begins to connect. Names are looked up within the call.</summary>
    public void StartConnect(string address, int port)
    {
        isSocketDis = false;
        if (!Util.NetAvailable)
            return;
        OnRemove();
        OnRegister();
        (isCheckConnectSuccess, isCheckConnectFailure, isCheckReconnect, hasSpoken) = (false, false, false, false);
        Volatile.Write(ref sent, 0);
        if (!Find(address, out string target, out var family))
        {
            LogUtil.LogError("Can't get IP address");
            return;
        }
        var client = new TcpClient(family) { SendTimeout = TimeOut, ReceiveTimeout = TimeOut, NoDelay = true };
        LogUtil.Log("Socket BeginConnect:" + target);
        m_client = client;
        try
        {
            answer.Begin();
            _ = OnConnect(client, client.ConnectAsync(IPAddress.Parse(target), port), mRecvStream);
        }
        catch (Exception error) when (error is SocketException or FormatException or ArgumentException)
        {
            Close();
            LogUtil.LogError(error.Message);
        }
    }

    /// <summary>Sends one framed message. The frames go out in the order of the calls, each of them whole.</summary>
    public void Send(byte[]? frame)
    {
        var client = m_client;
        if (frame == null || client == null)
            return;
        if (!client.Connected)
        {
            LogUtil.LogWarning("client.connected----->>false");
            isSocketDis = true;
            return;
        }
        Volatile.Write(ref sent, sent + 1);
        answer.Begin();
        writes = OnWrite(writes, client, frame);
    }

    /// <summary>Ends the connection from this side. Nobody is told.</summary>
    public void Close()
    {
        lock (gate)
        {
            LogUtil.Log("SocketConect----->OnClose11222：" + m_client);
            m_client?.Close();
            m_client = null;
            ConnectState = NetConnectState.DisConnect;
            isBroken = false;
        }
        answer.End();
    }

    /// <summary>Nobody needs to wait for the answer to the last of so many messages.</summary>
    internal void HearNothing(int messages)
    {
        int question = answer.Question;
        if (messages == Volatile.Read(ref sent))
            answer.Arrive(question);
    }

    /// <summary>On the main thread, each frame.</summary>
    internal void Step() => answer.Step();

    static bool Find(string address, out string target, out AddressFamily family)
    {
        if (IPv6SupportMidleware.IsIPAddress(address))
        {
            IPv6SupportMidleware.GetIPType(address, out target, out family);
            return true;
        }
        family = AddressFamily.InterNetworkV6;
        target = IPv6SupportMidleware.GetIPAddress(address, family) ?? "";
        if (target == "")
        {
            family = AddressFamily.InterNetwork;
            target = IPv6SupportMidleware.GetIPAddress(address, family) ?? "";
        }
        return target != "";
    }
}

/// <summary>What a connection is for. The gate leads to the game itself, the common server to chat and the like.</summary>
public enum NetServerType { None, List, Login, Gate, Comm }

/// <summary>Why a connection ended: the server closed it, or something failed on the way.</summary>
public enum DisType { Disconnect = -1, Exception = -2 }

public enum NetConnectState { None = 0, BeginConnect = 1, Connecting = 2, RecvData = 4, DisConnect = 5 }
