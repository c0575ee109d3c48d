/*
 * Joins message numbers to body layouts: KnownPacket writes and reads named values through the one
 * RecordLayout that its subclass passes in. Each subclass keeps its layout in a static field
 * shared by its instances and has a constructor without arguments, which PacketFactory calls
 * before it sets the number asked for.
 */
namespace Client;

/// <summary>A packet whose body the host knows; it is laid out like a record.</summary>
public abstract class KnownPacket(ProtocolMsgType type, RecordLayout body) : NetPacket(type)
{
    public override void WriteParameter(PacketParam values) => body.Write(ByteBuffer, values);

    public override void DecodePacket()
    {
        // Clears the earlier result first, so that a body which fails to be read leaves an empty
        // result and not the values of the last message.
        base.DecodePacket();
        packetResult = body.Read(ByteBuffer);
    }
}

public sealed class Packet_VersionOk(ProtocolMsgType type) : KnownPacket(type, Body)
{
    static readonly RecordLayout Body = new("VersionOk",
        new RecordField("m_gameVer", WireType.UInt32),
        new RecordField("m_dataVer", WireType.UInt32));

    public Packet_VersionOk() : this(ProtocolMsgType.MSG_AUTH_VESION_OK)
    {
    }
}

public sealed class Packet_LoginOk(ProtocolMsgType type) : KnownPacket(type, Body)
{
    /// <summary>
    /// DataProcess.TakeStep reads these fields by hand in the same order, so a change here needs
    /// one there.
    /// </summary>
    static readonly RecordLayout Body = new("LoginOk",
        new RecordField("m_sessionkey", WireType.UInt32, IsSecret: true),
        new RecordField("m_expire_time", WireType.UInt32),
        new RecordField("m_token", WireType.String, IsSecret: true));

    public Packet_LoginOk() : this(ProtocolMsgType.MSG_AUTH_LOGIN_OK)
    {
    }
}

public sealed class Packet_RegionServerList(ProtocolMsgType type) : KnownPacket(type, Body)
{
    /// <summary>
    /// The one field is a list, whose entries are laid out by REGION_INFO.
    /// </summary>
    static readonly RecordLayout Body = new("RegionServerList",
        new RecordField("m_regions", WireType.RecordList, Records.REGION_INFO));

    public Packet_RegionServerList() : this(ProtocolMsgType.MSG_AUTH_SERVER_LIST)
    {
    }
}

public sealed class Packet_SystemHeartBeat(ProtocolMsgType type) : KnownPacket(type, Body)
{
    static readonly RecordLayout Body = new("SystemHeartBeat",
        new RecordField("m_clientTime", WireType.UInt64),
        new RecordField("m_serverTime", WireType.UInt64));

    public Packet_SystemHeartBeat() : this(ProtocolMsgType.MSG_SYSTEM_HEARTBEAT)
    {
    }
}
