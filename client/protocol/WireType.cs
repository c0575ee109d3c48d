namespace Client;

/// <summary>How one value of a record travels.</summary>
public enum WireType
{
    Int8, UInt8, Int16, UInt16, Int32, UInt32, Int64, UInt64, Float32, Float64, Bool, String,
    Record, RecordList, NumberList,
}
