namespace Practice;

/// <summary>The boss as one player meets it.</summary>
sealed class Boss
{
    public const long Most = 100_000;

    /// <summary>Each time that it comes it has another number.</summary>
    public int Run { get; set; } = 1;

    public long Life { get; set; } = Most;
    public bool HasCome { get; set; }
    public uint ComesAt { get; set; }

    /// <summary>0 until the player joins.</summary>
    public uint GoesAt { get; set; }

    public void Write(ByteBuffer body)
    {
        body.WriteInt(Run);
        body.WriteLong(Life);
        body.WriteLong(Most);
    }
}
