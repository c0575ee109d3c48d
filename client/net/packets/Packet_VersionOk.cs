/*
 * Gives KnownPacket a layout of two UInt32 versions, and uses MSG_AUTH_VESION_OK when no type is
 * passed.
 */
namespace Client;

public sealed class Packet_VersionOk(ProtocolMsgType type) : KnownPacket(type, Body)
{
    static readonly RecordLayout Body = new("VersionOk",
        new RecordField("m_gameVer", WireType.UInt32),
        new RecordField("m_dataVer", WireType.UInt32));

    public Packet_VersionOk() : this(ProtocolMsgType.MSG_AUTH_VESION_OK)
    {
    }
}
