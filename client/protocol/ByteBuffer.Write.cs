using System.Runtime.CompilerServices;
using System.Text;

namespace Client;

public sealed partial class ByteBuffer
{
    const int LongestText = short.MaxValue, LongestShortText = byte.MaxValue;

    /// <summary>From 0 to 255.</summary>
    public void WriteByte(byte value) => writer.Write(value);
    public void WriteU8(byte value) => writer.Write(value);
    /// <summary>From −128 to 127.</summary>
    public void WriteSByte(sbyte value) => writer.Write(value);
    public void WriteS8(sbyte value) => writer.Write(value);
    /// <summary>16 bits.</summary>
    public void WriteShort(short value) => writer.Write(value);
    public void WriteUInt16(ushort value) => writer.Write(value);
    /// <summary>16 bits, not negative.</summary>
    public void WriteUShort(ushort value) => writer.Write(value);
    /// <summary>32 bits.</summary>
    public void WriteInt(int value) => writer.Write(value);
    /// <summary>32 bits, not negative.</summary>
    public void WriteUInt(uint value) => writer.Write(value);
    public void WriteUInt32(uint value) => writer.Write(value);
    /// <summary>64 bits.</summary>
    public void WriteLong(long value) => writer.Write(value);
    public void WriteUInt64(ulong value) => writer.Write(value);
    /// <summary>32 bits.</summary>
    public void WriteFloat(float value) => writer.Write(value);
    public void WriteF32(float value) => writer.Write(value);
    /// <summary>64 bits.</summary>
    public void WriteDouble(double value) => writer.Write(value);
    public void WriteBool(bool value) => writer.Write(value);

    /// <summary>A text after the number of its bytes; nothing counts as an empty text.</summary>
    public void WriteString(string? text) => WriteText(text, 0);

    /// <summary>A text filled up with zero bytes to a length. A longer one is not cut.</summary>
    public void WriteStringByLen(string? text, int len) => WriteText(text, len);

    /// <summary>A short text after one byte with its length; more than 255 bytes are an error.</summary>
    public void WriteStringU8(string text)
    {
        ArgumentNullException.ThrowIfNull(text);
        int count = Measure(text, LongestShortText);
        writer.Write((byte)count);
        WriteUtf8(text, count);
    }

    /// <summary>The bytes alone: <see cref="ReadBytes"/> expects their number before them, written with <see cref="WriteInt"/>.</summary>
    public void WriteBytes(byte[] bytes) => writer.Write(bytes);

    /// <summary>The bytes of a text of the scripts, without their number.</summary>
    public void WriteBuffer(byte[] bytes) => writer.Write(bytes);

    void WriteText(string? text, int least)
    {
        int count = text == null ? 0 : Measure(text, LongestText);
        int padding = text == null ? 0 : Math.Max(0, least - count);
        if (padding > LongestText - count)
            throw new ArgumentException($"A text cannot be filled up to {least} bytes: a message holds {LongestText} of one text.");
        writer.Write((short)(count + padding));
        WriteUtf8(text, count);
        for (; padding > 0; padding--)
            writer.Write((byte)0);
    }

    static int Measure(string text, int most)
    {
        int count = Encoding.UTF8.GetByteCount(text);
        return count <= most ? count : throw new ArgumentException($"A text of {count} bytes is too long: a message holds {most} of it here.");
    }

    [SkipLocalsInit]
    void WriteUtf8(string? text, int count)
    {
        const int mostOnStack = 256;
        Span<byte> bytes = count <= mostOnStack ? stackalloc byte[mostOnStack] : new byte[count];
        writer.Write(bytes[..Encoding.UTF8.GetBytes(text, bytes)]);
    }
}
