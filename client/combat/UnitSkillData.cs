namespace Client;

/// <summary>A skill of the configuration. All units that have it share the record.</summary>
public sealed class UnitSkillData
{
    public int skillId;
    /// <summary>Milliseconds before its first use.</summary>
    public float startTime;
    /// <summary>Milliseconds between two uses.</summary>
    public float cooldownTime;
    public float castTime;
    public E_SkillType skillType;
    /// <summary>Skills of one family share it.</summary>
    public int nodeId;
    public float cdTime, initStartTime;
    public SkillHurtData? hurtData;
    /// <summary>A hit may interrupt it.</summary>
    public bool isCanBreak;
    /// <summary>In cells.</summary>
    public int atkDistance;
    public string? animName;
}
