using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Reads WAV files of 16-bit samples, one channel or two.</summary>
static class WavReader
{
    const int Head = 12, ChunkHead = 8, PlainSamples = 1;

    public static SoundClip Read(ReadOnlySpan<byte> bytes)
    {
        if (bytes.Length < Head || !bytes.StartsWith("RIFF"u8) || !bytes[8..].StartsWith("WAVE"u8))
            throw new InvalidDataException("it is no WAV file");
        int channels = 0, rate = 0;
        for (var rest = bytes[Head..]; rest.Length >= ChunkHead;)
        {
            // a length beyond the end is that of a file cut short: what is there can still be heard
            long length = Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(rest[4..]), rest.Length - ChunkHead);
            var chunk = rest.Slice(ChunkHead, (int)length);
            if (rest.StartsWith("fmt "u8))
                (channels, rate) = ReadForm(chunk);
            else if (rest.StartsWith("data"u8) && channels > 0)
                return new SoundClip(MemoryMarshal.Cast<byte, short>(chunk[..(chunk.Length / (2 * channels) * 2 * channels)]).ToArray(), channels, rate);
            rest = rest[(int)Math.Min(ChunkHead + length + (length & 1), rest.Length)..];
        }
        throw new InvalidDataException("it holds no samples");
    }

    static (int Channels, int Rate) ReadForm(ReadOnlySpan<byte> form)
    {
        if (form.Length < 16)
            throw new InvalidDataException("its form is cut short");
        int kind = BinaryPrimitives.ReadUInt16LittleEndian(form), channels = BinaryPrimitives.ReadUInt16LittleEndian(form[2..]);
        int rate = BinaryPrimitives.ReadInt32LittleEndian(form[4..]), bits = BinaryPrimitives.ReadUInt16LittleEndian(form[14..]);
        if (kind != PlainSamples || bits != 16 || channels is not (1 or 2) || rate is < 4000 or > 192_000)
            throw new InvalidDataException("only 16-bit samples in one channel or two can be played");
        return (channels, rate);
    }
}
