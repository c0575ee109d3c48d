/*
 * Gives KnownPacket the heartbeat's layout, two UInt64 times, and uses MSG_SYSTEM_HEARTBEAT when
 * no type is passed.
 */
namespace Client;

public sealed class Packet_SystemHeartBeat(ProtocolMsgType type) : KnownPacket(type, Body)
{
    static readonly RecordLayout Body = new("SystemHeartBeat",
        new RecordField("m_clientTime", WireType.UInt64),
        new RecordField("m_serverTime", WireType.UInt64));

    public Packet_SystemHeartBeat() : this(ProtocolMsgType.MSG_SYSTEM_HEARTBEAT)
    {
    }
}
