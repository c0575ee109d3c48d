using System.Buffers.Binary;

namespace Client;

/// <summary>Cuts a stream of bytes into the frames of messages, wherever the parts that arrive begin and end.</summary>
public sealed class FrameCutter
{
    byte[] bytes = new byte[4096];
    int start, end;

    public void Clear() => (start, end) = (0, 0);

    public void Add(ReadOnlySpan<byte> arrived)
    {
        int rest = end - start;
        if (arrived.Length > bytes.Length - end)
        {
            byte[] room = rest + arrived.Length <= bytes.Length ? bytes : new byte[Math.Max(2 * bytes.Length, rest + arrived.Length)];
            bytes.AsSpan(start, rest).CopyTo(room);
            (bytes, start, end) = (room, 0, rest);
        }
        arrived.CopyTo(bytes.AsSpan(end));
        end += arrived.Length;
    }

    /// <summary>Takes the next whole frame. Its body is valid until more bytes are added.</summary>
    /// <exception cref="InvalidDataException">The stream holds no frames, or is out of step.</exception>
    public bool Next(out int id, out ReadOnlySpan<byte> body)
    {
        id = 0;
        body = default;
        var rest = bytes.AsSpan(start, end - start);
        if (rest.Length < Frame.HeaderLength)
            return false;
        int length = BinaryPrimitives.ReadUInt16LittleEndian(rest);
        if (length < Frame.HeaderLength)
            throw new InvalidDataException($"a frame claims to be {length} bytes long, less than its header");
        if (rest.Length < length)
            return false;
        id = BinaryPrimitives.ReadUInt16LittleEndian(rest[2..]);
        body = rest[Frame.HeaderLength..length];
        start += length;
        return true;
    }
}

/// <summary>What goes before the body of each message on the wire: its whole length, its number, and 12 bytes of zeros.</summary>
public static class Frame
{
    public const int HeaderLength = 16;

    /// <summary>The length has 16 bits and counts the header.</summary>
    public const int MostBody = ushort.MaxValue - HeaderLength;
}
