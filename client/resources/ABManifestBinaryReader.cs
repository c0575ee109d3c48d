using System.Text;

namespace Client;

/// <summary>The dependency list in bytes: after "ABMFB" a table of texts, then records that refer to it by number.</summary>
public class ABManifestBinaryReader : ABManifestReader
{
    public override void Read(Stream stream)
    {
        if (!HasHead(stream, "ABMFB"u8))
            return;
        using var reader = new BinaryReader(stream, Encoding.UTF8);
        var texts = new List<string>();
        for (int count = reader.ReadInt32(); count > 0; count--)
            texts.Add(reader.ReadString());
        while (stream.Position < stream.Length)
            Add(ReadRecord(reader, texts));
    }

    static ABManifest ReadRecord(BinaryReader reader, List<string> texts)
    {
        var record = new ABManifest
        {
            fullName = texts[reader.ReadInt32()],
            hash = texts[reader.ReadInt32()],
            headName = texts[reader.ReadInt32()],
            compositeType = (E_ABExportType)reader.ReadInt32(),
        };
        var needed = new List<string>();
        for (int count = reader.ReadInt32(); count > 0; count--)
            needed.Add(reader.ReadString());
        record.dependencies = [.. needed];
        reader.ReadString();
        return record;
    }
}
