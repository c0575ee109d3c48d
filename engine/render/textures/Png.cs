using System.Buffers.Binary;
using System.IO.Compression;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

/// <summary>Writes PNG files of 8 bits a channel.</summary>
public static class Png
{
    static readonly byte[] Signature = [0x89, (byte)'P', (byte)'N', (byte)'G', 0x0D, 0x0A, 0x1A, 0x0A];
    static readonly uint[] Checks = MakeChecks();

    /// <param name="pixels">Row 0 at the bottom.</param>
    /// <param name="alpha">Otherwise the picture is solid, whatever its pixels say.</param>
    /// <param name="small">For files that are kept: takes longer.</param>
    public static byte[] Write(int width, int height, ReadOnlySpan<Colour32> pixels, bool alpha = true, bool small = false)
    {
        var header = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(header, width);
        BinaryPrimitives.WriteInt32BigEndian(header.AsSpan(4), height);
        header[8] = 8; // bits a channel
        header[9] = (byte)(alpha ? 6 : 2);

        var file = new MemoryStream();
        file.Write(Signature);
        WriteChunk(file, "IHDR", header);
        WriteChunk(file, "IDAT", Compress(width, height, pixels, alpha ? 4 : 3, small ? CompressionLevel.Optimal : CompressionLevel.Fastest));
        WriteChunk(file, "IEND", []);
        return file.ToArray();
    }

    static byte[] Compress(int width, int height, ReadOnlySpan<Colour32> pixels, int channels, CompressionLevel level)
    {
        const byte subtractLeft = 1; // the PNG filter that suits smooth pictures
        var line = new byte[1 + width * channels];
        line[0] = subtractLeft;
        var packed = new MemoryStream();
        using (var zlib = new ZLibStream(packed, level, leaveOpen: true))
        {
            for (int y = height - 1; y >= 0; y--)
            {
                var row = MemoryMarshal.AsBytes(pixels.Slice(y * width, width));
                for (int x = 0; x < width; x++)
                {
                    for (int channel = 0; channel < channels; channel++)
                        line[1 + x * channels + channel] = (byte)(row[x * 4 + channel] - (x == 0 ? 0 : row[x * 4 - 4 + channel]));
                }
                zlib.Write(line);
            }
        }
        return packed.ToArray();
    }

    static void WriteChunk(MemoryStream file, string name, byte[] data)
    {
        byte[] body = [.. Encoding.ASCII.GetBytes(name), .. data];
        uint check = 0xFFFFFFFF;
        foreach (byte part in body)
            check = Checks[(check ^ part) & 0xFF] ^ (check >> 8);

        Span<byte> number = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(number, data.Length);
        file.Write(number);
        file.Write(body);
        BinaryPrimitives.WriteUInt32BigEndian(number, ~check);
        file.Write(number);
    }

    static uint[] MakeChecks()
    {
        var table = new uint[256];
        for (uint n = 0; n < 256; n++)
        {
            uint value = n;
            for (int bit = 0; bit < 8; bit++)
                value = (value & 1) != 0 ? 0xEDB88320 ^ (value >> 1) : value >> 1;
            table[n] = value;
        }
        return table;
    }
}
