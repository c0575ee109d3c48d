namespace Client;

/// <summary>Messages to the game's server and to the common one, from a body or from named values.</summary>
public sealed partial class NetworkManager
{
    /// <summary>Sends a message to the server of ServerType.</summary>
    public void WriteMessage(int id, ByteBuffer body)
    {
        if (ServerType == NetServerType.Gate && id == (int)ProtocolMsgType.MSG_SYSTEM_HEARTBEAT)
            DeviceInfoMgr.SetSendPingTime();
        Send(GameSocket, id, body);
    }

    public void WriteMessage(int id) => WriteMessage(id, new PacketParam());

    public void WriteMessage(int id, PacketParam values) => Send(GameSocket, id, values);

    public void WriteMessage(ProtocolMsgType type, PacketParam values) => Send(GameSocket, (int)type, values);

    /// <summary>Sends a message to the server that all schools share.</summary>
    public void WriteCommMessage(int id, ByteBuffer body) => Send(m_commSocket, id, body);

    public void WriteCommMessage(int id, PacketParam values) => Send(m_commSocket, id, values);

    public void WriteCommMessage(ProtocolMsgType type, PacketParam values) => Send(m_commSocket, (int)type, values);

    SocketConnect? GameSocket => ServerType switch
    {
        NetServerType.Gate => m_gameSocket,
        NetServerType.Login => m_loginSocket,
        _ => null,
    };

    static void Send(SocketConnect? socket, int id, ByteBuffer body)
    {
        body.packetID = id;
        socket?.Send(body.ToBytes());
    }

    /// <summary>Only messages with a packet class of their own get a body.</summary>
    static void Send(SocketConnect? socket, int id, PacketParam values)
    {
        var packet = PacketFactory.Create(id) ?? new NetPacket(id);
        packet.WriteParameter(values);
        socket?.Send(packet.GetRequesetData());
    }
}
