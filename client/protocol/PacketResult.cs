namespace Client;

/// <summary>The values that a reader found, by name. Nested records are results of their own.</summary>
public sealed class PacketResult : PacketParam
{
    public PacketResult()
    {
    }

    public PacketResult(object? value) : base(value)
    {
    }

    internal PacketResult(string[] names, object?[] values) : base(names, values)
    {
    }
}
