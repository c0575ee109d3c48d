namespace Client;

/// <summary>How a blow went, or a heal.</summary>
public enum E_DamageType : sbyte
{
    None = 0, Attack = 1,
    /// <summary>A hard hit.</summary>
    Knock = 2,
    Dodge = 3,
    /// <summary>The value is added.</summary>
    Auxiliary = 4,
}
