namespace Client;

/// <summary>What a skill lays on a unit for some time.</summary>
public sealed class SkillBuffData
{
    public E_SkillTargetType targetType;
    public E_BuffType buffType;
    public float buffParam1, buffParam2;
    /// <summary>Seconds; on a unit, those that are left.</summary>
    public float durationTime;
    public string? buffEffectName;
    public float buffOdds;
}

/// <summary>How a buff says by how much it changes something.</summary>
public enum E_SkillEffectValueType : sbyte
{
    None = 0, Value = 1,
    /// <summary>A part of what is there.</summary>
    Percent = 2,
}

public enum E_BuffType : sbyte
{
    None = 0, Value = 1, Percent = 2,
    /// <summary>Turned to stone.</summary>
    Landification = 3,
    Freeze = 4, Silence = 5, Vertigo = 6, Poison = 7, Chaos = 8, Slow = 9, DamageMarkUp = 10, DamageRemission = 11, Invincible = 20,
}
