using System.Globalization;

namespace Practice;

/// <summary>
/// A protocol record that the server keeps. At first every number is 0 and every text and list empty; what is stored takes
/// the type that the record's table gives the field.
/// </summary>
public sealed class StoredRecord
{
    readonly RecordLayout layout;
    readonly PacketParam values = new();

    public StoredRecord(RecordLayout layout)
    {
        this.layout = layout;
        foreach (var field in layout.Fields)
        {
            if (field.Type is WireType.RecordList or WireType.NumberList)
                values[field.LengthKey] = (ushort)0;
            else if (field.Type == WireType.Record)
                values[field.Key] = new StoredRecord(field.Record!).values;
            else if (field.Type == WireType.String)
                values[field.Key] = "";
            else
                values[field.Key] = Convert.ChangeType(0, TypeOf(field), CultureInfo.InvariantCulture);
        }
    }

    public object this[string key]
    {
        get => values.Get(key)!;
        set => values[key] = Convert.ChangeType(value, TypeOf(Find(key)), CultureInfo.InvariantCulture);
    }

    public IEnumerable<string> Keys => layout.Fields.Select(one => one.Key);

    public T Get<T>(string key) => values.Get<T>(key)!;

    public void Set(string key, IReadOnlyList<StoredRecord> elements)
    {
        var field = Find(key);
        values[field.LengthKey] = (ushort)elements.Count;
        for (int i = 0; i < elements.Count; i++)
            values[field.ElementKey(i)] = elements[i].values;
    }

    public void Write(ByteBuffer buffer) => layout.Write(buffer, values);

    public Type TypeOf(string key) => TypeOf(Find(key));

    RecordField Find(string key) => layout.Fields.FirstOrDefault(field => field.Key == key)
        ?? throw new KeyNotFoundException($"{layout.Name} has no field {key}.");

    static Type TypeOf(RecordField field) => field.Type switch
    {
        WireType.Int8 => typeof(sbyte),
        WireType.UInt8 => typeof(byte),
        WireType.Int16 => typeof(short),
        WireType.UInt16 => typeof(ushort),
        WireType.Int32 => typeof(int),
        WireType.UInt32 => typeof(uint),
        WireType.Int64 => typeof(long),
        WireType.UInt64 => typeof(ulong),
        WireType.Float32 => typeof(float),
        WireType.Float64 => typeof(double),
        WireType.Bool => typeof(bool),
        WireType.String => typeof(string),
        _ => throw new ArgumentException($"{field.Key} is no single value."),
    };
}
