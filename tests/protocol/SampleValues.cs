namespace Tests.Protocol;

/// <summary>Fills a record of any layout: with values that a wrong width or sign would change, or with nothing at all.</summary>
sealed class SampleValues(int listLength, bool empty = false)
{
    static readonly string[] Texts = ["", "a", "松风堂的弟子", new('长', 200)];

    int step;

    public PacketParam Make(RecordLayout layout)
    {
        var bag = new PacketParam();
        foreach (var field in layout.Fields)
            Fill(bag, field);
        return bag;
    }

    void Fill(PacketParam bag, RecordField field)
    {
        step++;
        switch (field.Type)
        {
            case WireType.Record:
                bag[field.Key] = Make(field.Record!);
                break;
            case WireType.RecordList:
                bag[field.LengthKey] = (ushort)listLength;
                for (int i = 0; i < listLength; i++)
                    bag[$"{field.Key}_{i}"] = Make(field.Record!);
                break;
            case WireType.NumberList:
                bag[field.LengthKey] = (ushort)listLength;
                bag[field.ListKey] = Enumerable.Range(0, listLength).Select(i => uint.MaxValue - (uint)i).ToList();
                break;
            default:
                bag[field.Key] = MakeValue(field.Type);
                break;
        }
    }

    object MakeValue(WireType type)
    {
        // The top bit is set in every other value, and each byte differs from its neighbours.
        ulong bits = empty ? 0 : 0xF1E2D3C4B5A69788UL * (ulong)step >> (step & 1);
        return type switch
        {
            WireType.Int8 => (object)(sbyte)bits,
            WireType.UInt8 => (byte)bits,
            WireType.Int16 => (short)bits,
            WireType.UInt16 => (ushort)bits,
            WireType.Int32 => (int)bits,
            WireType.UInt32 => (uint)bits,
            WireType.Int64 => (long)bits,
            WireType.UInt64 => bits,
            WireType.Float32 => empty ? 0f : -1.5f * step,
            WireType.Float64 => empty ? 0d : -1.1 * step,
            WireType.Bool => !empty && step % 2 == 0,
            _ => empty ? "" : Texts[step % Texts.Length],
        };
    }
}
