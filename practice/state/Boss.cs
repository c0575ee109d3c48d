namespace Practice;

/// <summary>The boss as one player meets it.</summary>
/// <param name="run">Each time that it comes it has another number.</param>
sealed class Boss(int run)
{
    public const long Most = 100_000;

    public int Run { get; } = run;
    public long Life { get; set; } = Most;
    public bool HasCome { get; set; }
    public uint ComesAt { get; init; }

    /// <summary>0 until the player joins.</summary>
    public uint GoesAt { get; set; }

    public void Write(ByteBuffer body)
    {
        body.WriteInt(Run);
        body.WriteLong(Life);
        body.WriteLong(Most);
    }
}
