namespace Client;

/// <summary>
/// A message with its number. What people get wrong: a packet handed back with <see cref="NetworkManager.AddFreeNetPacket"/>
/// may hold the next message at once, so nobody reads it any more.
/// </summary>
[LuaBound]
public class NetPacket
{
    /// <summary>More room than this is not kept for the next message.</summary>
    const int MostKept = 16 * 1024;

    int packetID;
    ByteBuffer? m_byteBuffer;
    protected PacketResult? packetResult;

    [LuaBound]
    public NetPacket()
    {
    }

    public NetPacket(ProtocolMsgType type) => packetID = (int)type;

    public NetPacket(int id) => packetID = id;

    public int ID
    {
        get => packetID;
        set => packetID = value;
    }

    public NetPacketState State { get; set; }
    public string ErrorMsg { get; set; } = "";
    public DateTime SendTime { get; set; }
    public DateTime RecvTime { get; set; }

    /// <summary>The body. It always carries the packet's number.</summary>
    [LuaBound]
    public ByteBuffer ByteBuffer
    {
        get
        {
            m_byteBuffer ??= new ByteBuffer();
            m_byteBuffer.packetID = packetID;
            return m_byteBuffer;
        }
        set
        {
            m_byteBuffer = value;
            m_byteBuffer.packetID = packetID;
        }
    }

    /// <summary>Lies in the pool. Handing it back again does nothing.</summary>
    internal bool IsFree { get; set; }

    internal long BodyLength => m_byteBuffer?.Length ?? 0;

    /// <summary>Writes the body from named values. Only the classes that know their body do.</summary>
    public virtual void WriteParameter(PacketParam values)
    {
    }

    public virtual void WriteParameter()
    {
    }

    /// <summary>Reads the body into named values. Overriders call this first.</summary>
    public virtual void DecodePacket()
    {
        packetResult ??= new PacketResult();
        packetResult.Clear();
    }

    public virtual PacketResult GetResponseData()
    {
        if (packetResult == null)
            DecodePacket();
        return packetResult!;
    }

    public void SetPacketState(int state) => State = (NetPacketState)state;

    /// <summary>Makes the bytes the body, ready to be read.</summary>
    public void WriteRecvBytes(ReadOnlySpan<byte> bytes)
    {
        var buffer = ByteBuffer;
        buffer.Reset();
        buffer.stream.Write(bytes);
        buffer.ResetPosition();
    }

    /// <summary>The message as it goes over the wire.</summary>
    public byte[] GetRequesetData() => ByteBuffer.ToBytes();

    public bool TryDecodePacket()
    {
        try
        {
            DecodePacket();
            return true;
        }
        catch (Exception error) when (error is IOException or ArgumentException or ObjectDisposedException)
        {
            return false;
        }
    }

    public void Reset()
    {
        packetResult?.Clear();
        if (m_byteBuffer == null)
            return;
        m_byteBuffer.Reset();
        if (m_byteBuffer.stream.Capacity > MostKept)
            m_byteBuffer.stream.Capacity = 0;
    }
}

public enum NetPacketState { Success = 0, Failure = -1, TimeOut = -2 }
