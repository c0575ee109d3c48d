using System.Text;

namespace Client;

public sealed partial class ByteBuffer
{
    /// <summary>From 0 to 255.</summary>
    public byte ReadByte() => reader.ReadByte();
    public byte ReadU8() => reader.ReadByte();
    /// <summary>From −128 to 127.</summary>
    public sbyte ReadSByte() => reader.ReadSByte();
    public sbyte ReadS8() => reader.ReadSByte();
    /// <summary>16 bits.</summary>
    public short ReadShort() => reader.ReadInt16();
    public short ReadS16() => reader.ReadInt16();
    public ushort ReadUInt16() => reader.ReadUInt16();
    /// <summary>32 bits.</summary>
    public int ReadInt() => reader.ReadInt32();
    public int ReadS32() => reader.ReadInt32();
    public uint ReadUInt32() => reader.ReadUInt32();
    /// <summary>64 bits: see ReadInt64.</summary>
    public long ReadLong() => reader.ReadInt64();
    /// <summary>64 bits. From 2^53 on it is no plain number: use IdText before it serves as a key.</summary>
    public long ReadInt64() => reader.ReadInt64();
    /// <summary>64 bits: see ReadInt64.</summary>
    public long ReadS64() => reader.ReadInt64();
    /// <summary>64 bits: see ReadInt64.</summary>
    public ulong ReadUInt64() => reader.ReadUInt64();
    /// <summary>32 bits.</summary>
    public float ReadFloat() => reader.ReadSingle();
    public float ReadF32() => reader.ReadSingle();
    /// <summary>64 bits.</summary>
    public double ReadDouble() => reader.ReadDouble();

    /// <summary>True for the byte 1 only.</summary>
    public bool ReadBool() => reader.ReadByte() == 1;

    /// <summary>What WriteString has written.</summary>
    public string ReadString() => Encoding.UTF8.GetString(Take(reader.ReadInt16()));

    /// <summary>What WriteStringU8 has written.</summary>
    public string ReadStringU8() => Encoding.UTF8.GetString(Take(reader.ReadByte()));

    /// <summary>Reads an int32 count and the bytes.</summary>
    public byte[] ReadBytes()
    {
        int count = reader.ReadInt32();
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        return Take(count).ToArray();
    }

    /// <summary>Bytes after their number, as a text of the scripts.</summary>
    public byte[] ReadBuffer() => ReadBytes();

    /// <summary>So many bytes, or what is left: a false count must not cost more memory than the message has.</summary>
    ReadOnlySpan<byte> Take(int count)
    {
        count = Math.Min(count, Remaining);
        if (count <= 0)
            return [];
        var bytes = stream.GetBuffer().AsSpan((int)stream.Position, count);
        stream.Position += count;
        return bytes;
    }
}
