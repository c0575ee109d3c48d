namespace Client;

/// <summary>
/// A record's fields in the order in which they travel, one after another without any marks between them. All records are
/// read and written here; their tables are the files in records/.
/// </summary>
public sealed class RecordLayout(string name, params RecordField[] fields)
{
    public string Name { get; } = name;
    public IReadOnlyList<RecordField> Fields { get; } = fields;

    /// <summary>The names of a result. A layout with a list of records has none here: each element adds one.</summary>
    readonly string[]? names = fields.Any(field => field.Type == WireType.RecordList) ? null
        : [.. fields.Select(field => field.Type == WireType.NumberList ? field.ListKey : field.Key)];

    public PacketResult Read(ByteBuffer buffer)
    {
        if (names == null)
            return ReadWithLists(buffer);
        object?[] values = new object?[names.Length];
        for (int i = 0; i < values.Length; i++)
            values[i] = ReadValue(buffer, fields[i]);
        return new PacketResult(names, values);
    }

    PacketResult ReadWithLists(ByteBuffer buffer)
    {
        const int roomForElements = 3;
        var result = new PacketResult();
        result.Reserve(fields.Length + roomForElements);
        foreach (var field in fields)
        {
            if (field.Type != WireType.RecordList)
            {
                result.Append(field.Type == WireType.NumberList ? field.ListKey : field.Key, ReadValue(buffer, field));
                continue;
            }
            int count = buffer.ReadUInt16();
            result.Reserve(Math.Min(count, buffer.Remaining));
            for (int i = 0; i < count; i++)
                result.Append(field.ElementKey(i), field.Record!.Read(buffer));
        }
        return result;
    }

    public void Write(ByteBuffer buffer, PacketParam values)
    {
        foreach (var field in fields)
        {
            switch (field.Type)
            {
                case WireType.RecordList:
                    ushort count = values.Get<ushort>(field.LengthKey);
                    buffer.WriteUInt16(count);
                    for (int i = 0; i < count; i++)
                        field.Record!.Write(buffer, Nested(values, field.ElementKey(i)));
                    break;
                case WireType.NumberList:
                    WriteNumbers(buffer, values, field);
                    break;
                default:
                    WriteValue(buffer, values, field);
                    break;
            }
        }
    }

    static object ReadValue(ByteBuffer buffer, RecordField field) => field.Type switch
    {
        WireType.Int8 => buffer.ReadSByte(),
        WireType.UInt8 => buffer.ReadByte(),
        WireType.Int16 => buffer.ReadShort(),
        WireType.UInt16 => buffer.ReadUInt16(),
        WireType.Int32 => buffer.ReadInt(),
        WireType.UInt32 => buffer.ReadUInt32(),
        WireType.Int64 => buffer.ReadInt64(),
        WireType.UInt64 => buffer.ReadUInt64(),
        WireType.Float32 => buffer.ReadFloat(),
        WireType.Float64 => buffer.ReadDouble(),
        WireType.Bool => buffer.ReadBool(),
        WireType.String => buffer.ReadString(),
        WireType.NumberList => ReadNumbers(buffer),
        _ => field.Record!.Read(buffer),
    };

    static void WriteValue(ByteBuffer buffer, PacketParam values, RecordField field)
    {
        switch (field.Type)
        {
            case WireType.Int8: buffer.WriteSByte(values.Get<sbyte>(field.Key)); break;
            case WireType.UInt8: buffer.WriteByte(values.Get<byte>(field.Key)); break;
            case WireType.Int16: buffer.WriteShort(values.Get<short>(field.Key)); break;
            case WireType.UInt16: buffer.WriteUInt16(values.Get<ushort>(field.Key)); break;
            case WireType.Int32: buffer.WriteInt(values.Get<int>(field.Key)); break;
            case WireType.UInt32: buffer.WriteUInt32(values.Get<uint>(field.Key)); break;
            case WireType.Int64: buffer.WriteLong(values.Get<long>(field.Key)); break;
            case WireType.UInt64: buffer.WriteUInt64(values.Get<ulong>(field.Key)); break;
            case WireType.Float32: buffer.WriteFloat(values.Get<float>(field.Key)); break;
            case WireType.Float64: buffer.WriteDouble(values.Get<double>(field.Key)); break;
            case WireType.Bool: buffer.WriteBool(values.Get<bool>(field.Key)); break;
            case WireType.String: buffer.WriteString(values.Get<string>(field.Key)); break;
            default: field.Record!.Write(buffer, Nested(values, field.Key)); break;
        }
    }

    /// <summary>The list has room for what the message can still hold, whatever its count claims.</summary>
    static List<uint> ReadNumbers(ByteBuffer buffer)
    {
        int count = buffer.ReadUInt16();
        var numbers = new List<uint>(Math.Min(count, buffer.Remaining / sizeof(uint)));
        for (int i = 0; i < count; i++)
            numbers.Add(buffer.ReadUInt32());
        return numbers;
    }

    static void WriteNumbers(ByteBuffer buffer, PacketParam values, RecordField field)
    {
        ushort count = values.Get<ushort>(field.LengthKey);
        var numbers = values.Get<List<uint>>(field.ListKey) ?? [];
        if (numbers.Count < count)
            throw new ArgumentException($"\"{field.ListKey}\" holds {numbers.Count} numbers, and {count} are to be written.");
        buffer.WriteUInt16(count);
        for (int i = 0; i < count; i++)
            buffer.WriteUInt32(numbers[i]);
    }

    static PacketParam Nested(PacketParam values, string key) =>
        values.Get<PacketParam>(key) ?? throw new KeyNotFoundException($"There is no record named \"{key}\".");
}
