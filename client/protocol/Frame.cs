namespace Client;

/// <summary>What goes before the body of each message on the wire: its whole length, its number, and 12 bytes of zeros.</summary>
public static class Frame
{
    public const int HeaderLength = 16;

    /// <summary>The length has 16 bits and counts the header.</summary>
    public const int MostBody = ushort.MaxValue - HeaderLength;
}
