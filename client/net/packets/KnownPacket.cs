namespace Client;

/// <summary>A packet whose body the host knows; it is laid out like a record.</summary>
public abstract class KnownPacket(ProtocolMsgType type, RecordLayout body) : NetPacket(type)
{
    public override void WriteParameter(PacketParam values) => body.Write(ByteBuffer, values);

    public override void DecodePacket()
    {
        base.DecodePacket();
        packetResult = body.Read(ByteBuffer);
    }
}
