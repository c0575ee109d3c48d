/*
 * Works out the damage records for a skill of a disciple or robot by overriding steps of the base
 * class. GetSkillDamages looks up the skill, its buff and the attacker's record, then leaves the
 * rest to FindDamages. The other overrides supply the attacker's attributes, the targets and the
 * record for one target. Where a target is looked up depends on isPVP and unitType.
 */
using System.Diagnostics.CodeAnalysis;

namespace Client;

// Whom a disciple hits, and how hard: as hard as he himself is worth, whoever is hit.
public partial class QVPlayerAIController
{
    public override List<QVDamageData>? GetSkillDamages(int skillId, out QVDamageBuffData? buff)
    {
        var skill = SkillMgr.GetSkillData(skillId);
        // Runs before the null check, so buff is set on the failing path too; a skill without
        // hurtData counts as target type None.
        CalcuSkillBuff(skill, skill?.hurtData?.targetType ?? E_SkillTargetType.None, uuid, out buff);
        TryGetPlayerData(uuid, out var me);
        if (me != null && skill != null)
            return FindDamages(skill, FindAttributes());
        LogUtil.LogError("QVPlayerAIController.GetSkillDamages-->When calculating skill damage, there is something wrong with skill data "
            + $"or player data:{skillId}  {skill}   {me}");
        return null;
    }

    protected override (QVAttribute Own, QVAttribute Buffs)? FindAttributes() =>
        TryGetPlayerData(uuid, out var me) ? (me.attribute, me.addBuffAtt) : null;

    /// <summary>
    /// True means that the targets are enemies, not that one was found: the list can still be
    /// empty.
    /// </summary>
    protected override bool FindTargetSetUpData(E_SkillTargetType targetType, ref List<UnitSetUpData> targets) =>
        SkillTargets.Find(targetType, GetFriendlySetUpData(), GetEnemySetUpData(), setUpPos, ref targets);

    protected override bool TryGetEnemyDamageData(UnitSetUpData target, SkillHurtData hurt, QVAttribute? attribute,
        [NotNullWhen(true)] out QVDamageData? record)
    {
        // A target without data gets no record, and the attribute is the attacker's, not the
        // target's.
        record = attribute != null && (isPVP ? TryGetEnemyPlayerData(target.uuid, out _) : MonsterDataMgr.Instance.ContainsData(target.uuid))
            ? Strike(attribute)
            : null;
        return record != null;
    }

    /// <summary>A skill that helps heals friends; any other hurts them like enemies.</summary>
    protected override bool TryGetFriendlyDamageData(UnitSetUpData target, SkillHurtData hurt, QVAttribute? attribute, QVAttribute? buffs,
        [NotNullWhen(true)] out QVDamageData? record)
    {
        record = null;
        if (attribute != null && TryGetPlayerData(target.uuid, out var friend))
            record = hurt.hurtType == E_SkillHurtType.Auxiliary
                ? GetSkillDamageData(hurt.hurtType, target.uuid, attribute, buffs, friend.attribute, friend.addBuffAtt)
                : Strike(attribute);
        return record != null;
    }

    /// <summary>
    /// Buffs do not count here: an attribute of 120 gives 120 for each target, in a new record
    /// every time.
    /// </summary>
    static QVDamageData Strike(QVAttribute attribute) => new() { value = attribute.coatardFinalLingguconsume, damageType = E_DamageType.Attack };
}
