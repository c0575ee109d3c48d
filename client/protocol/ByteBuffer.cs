using System.Buffers.Binary;

namespace Client;

/// <summary>
/// Reads and writes the body of a message: little-endian values at one position that all operations share and move.
/// A buffer over a given array cannot grow.
/// </summary>
[LuaBound]
public sealed partial class ByteBuffer
{
    /// <summary>Free for the scripts.</summary>
    public int mEvent = -1;

    /// <summary>The message's number in its frame. <see cref="Reset"/> keeps it.</summary>
    public int packetID = -1;

    public MemoryStream stream;
    public BinaryWriter writer;
    /// <summary>What the host reads and writes with.</summary>
    public BinaryReader reader;

    public ByteBuffer() : this(null)
    {
    }

    public ByteBuffer(byte[]? data)
    {
        stream = data == null ? new MemoryStream() : new MemoryStream(data, 0, data.Length, writable: true, publiclyVisible: true);
        writer = new BinaryWriter(stream);
        reader = new BinaryReader(stream);
    }

    /// <summary>In bytes from the start.</summary>
    public long Position
    {
        get => stream.Position;
        set => stream.Position = value;
    }

    /// <summary>In bytes.</summary>
    public long Length => stream.Length;

    /// <summary>The bytes that can still be read.</summary>
    internal int Remaining => (int)Math.Max(0, stream.Length - stream.Position);

    internal ReadOnlySpan<byte> Content => stream.GetBuffer().AsSpan(0, (int)stream.Length);

    /// <summary>Goes back to the start and keeps what is there.</summary>
    public void ResetPosition() => stream.Position = 0;

    /// <summary>Empties it.</summary>
    public void Reset()
    {
        mEvent = -1;
        stream.Position = 0;
        stream.SetLength(0);
    }

    public void Flush() => writer.Flush();

    /// <summary>Nothing can be read or written afterwards.</summary>
    public void Close()
    {
        writer.Close();
        reader.Close();
        stream.Close();
    }

    /// <summary>The whole content as the frame of a message, wherever the position is.</summary>
    public byte[] ToBytes()
    {
        var body = Content;
        if (body.Length > Frame.MostBody)
            throw new ArgumentException($"A message of {body.Length} bytes is too long: a frame holds {Frame.MostBody}.");
        byte[] frame = new byte[Frame.HeaderLength + body.Length];
        BinaryPrimitives.WriteUInt16LittleEndian(frame, (ushort)frame.Length);
        BinaryPrimitives.WriteUInt16LittleEndian(frame.AsSpan(2), (ushort)packetID);
        body.CopyTo(frame.AsSpan(Frame.HeaderLength));
        return frame;
    }
}
