namespace Client;

/// <summary>Whom a skill hits, and how hard.</summary>
public sealed class SkillHurtData
{
    public E_SkillTargetType targetType;
    public E_SkillHurtType hurtType;
    public float skillHurtCoe1, skillHurtCoe2;
    public string? skillEffectName;
}
