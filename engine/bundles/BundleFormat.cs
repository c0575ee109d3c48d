using System.Buffers.Binary;
using System.IO.Compression;
using System.Numerics;
using System.Text;

namespace Engine;

/// <summary>
/// The layout of bundle files: the identifier of the program in UTF-8, then a ZIP with one entry a file. Readers skip the
/// identifier by its length. The ZIP's comment is the sum of all before it, so that a damaged file is known before it is used.
/// </summary>
public static class BundleFormat
{
    // one fixed time, so that the same files always give the same bytes
    static readonly DateTimeOffset Time = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    static readonly string NoSum = SumOf([]);

    public static byte[] Write(string identifier, IEnumerable<KeyValuePair<string, byte[]>> files)
    {
        var bundle = new MemoryStream();
        bundle.Write(Encoding.UTF8.GetBytes(identifier));
        var archive = new MemoryStream();
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (name, bytes) in files.OrderBy(file => file.Key, StringComparer.Ordinal))
            {
                // pictures are packed already, and sounds hardly shrink
                bool isPacked = Path.GetExtension(name).ToLowerInvariant() is ".png" or ".wav";
                var entry = zip.CreateEntry(name, isPacked ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
                entry.LastWriteTime = Time;
                using var stream = entry.Open();
                stream.Write(bytes);
            }
            zip.Comment = NoSum;
        }
        archive.WriteTo(bundle);
        byte[] whole = bundle.ToArray();
        Encoding.ASCII.GetBytes(SumOf(whole.AsSpan(..^NoSum.Length)), whole.AsSpan(^NoSum.Length..));
        return whole;
    }

    /// <summary>Nothing when there is no whole bundle at the offset.</summary>
    internal static ZipArchive? Open(byte[] bytes, ulong offset)
    {
        if (offset + (ulong)NoSum.Length >= (ulong)bytes.Length || SumOf(bytes.AsSpan(..^NoSum.Length)) != Encoding.ASCII.GetString(bytes.AsSpan(^NoSum.Length..)))
            return null;
        try
        {
            var archive = new ZipArchive(new MemoryStream(bytes, (int)offset, bytes.Length - (int)offset, writable: false));
            _ = archive.Entries; // read only now, and may be damaged
            return archive;
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>Eight digits. It takes less time than reading the file.</summary>
    static string SumOf(ReadOnlySpan<byte> bytes)
    {
        uint sum = uint.MaxValue;
        for (; bytes.Length >= sizeof(ulong); bytes = bytes[sizeof(ulong)..])
            sum = BitOperations.Crc32C(sum, BinaryPrimitives.ReadUInt64LittleEndian(bytes));
        foreach (byte last in bytes)
            sum = BitOperations.Crc32C(sum, last);
        return sum.ToString("x8");
    }
}
