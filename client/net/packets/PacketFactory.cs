namespace Client;

/// <summary>Makes the packet of the class that knows a message's body.</summary>
public static class PacketFactory
{
    static readonly Dictionary<string, Func<NetPacket>> Classes = new()
    {
        [nameof(Packet_LoginOk)] = () => new Packet_LoginOk(),
        [nameof(Packet_RegionServerList)] = () => new Packet_RegionServerList(),
        [nameof(Packet_VersionOk)] = () => new Packet_VersionOk(),
        [nameof(Packet_SystemHeartBeat)] = () => new Packet_SystemHeartBeat(),
    };

    public static NetPacket? Create(ProtocolMsgType type) => Create((int)type);

    /// <summary>Nothing for a message without a class of its own.</summary>
    public static NetPacket? Create(int id)
    {
        string? name = ProtocolTypeMap.Instance.GetProtocolPacketName((ProtocolMsgType)id);
        if (name == null)
            return null;
        var packet = Classes["Packet_" + name]();
        packet.ID = id;
        return packet;
    }
}
