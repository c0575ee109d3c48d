using System.Globalization;

namespace Client;

/// <param name="Record">The layout of what lies in the field, when that is a record or a list of them.</param>
/// <param name="IsSecret">Its value must reach no log line, no error text and no debug view.</param>
public sealed record RecordField(string Key, WireType Type, RecordLayout? Record = null, bool IsSecret = false)
{
    readonly string[] elements = new string[Type == WireType.RecordList ? 32 : 0];

    public string ListKey { get; } = Key + "List";
    public string LengthKey { get; } = Key + "Length";

    /// <summary>The name of one element of a list of records.</summary>
    public string ElementKey(int index) => index < elements.Length ? elements[index] ??= MakeKey(index) : MakeKey(index);

    string MakeKey(int index) => string.Create(CultureInfo.InvariantCulture, $"{Key}_{index}");
}

/// <summary>How one value of a record travels.</summary>
public enum WireType
{
    Int8, UInt8, Int16, UInt16, Int32, UInt32, Int64, UInt64, Float32, Float64, Bool, String,
    Record, RecordList, NumberList,
}
