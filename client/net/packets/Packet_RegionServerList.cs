/*
 * Lays out the server list message as a single list of REGION_INFO records, numbered
 * MSG_AUTH_SERVER_LIST by default.
 */
namespace Client;

public sealed class Packet_RegionServerList(ProtocolMsgType type) : KnownPacket(type, Body)
{
    static readonly RecordLayout Body = new("RegionServerList",
        new RecordField("m_regions", WireType.RecordList, Records.REGION_INFO));

    public Packet_RegionServerList() : this(ProtocolMsgType.MSG_AUTH_SERVER_LIST)
    {
    }
}
