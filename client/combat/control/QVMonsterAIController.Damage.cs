using System.Diagnostics.CodeAnalysis;

namespace Client;

// Whom a monster hits, and how hard: a disciple loses what he himself is worth, whoever strikes him.
public partial class QVMonsterAIController
{
    const float LeastBossPart = 0.75f, MostBossPart = 0.9f;

    public override List<QVDamageData>? GetSkillDamages(int skillId, out QVDamageBuffData? buff)
    {
        var skill = SkillMgr.GetSkillData(skillId);
        CalcuSkillBuff(skill, skill?.hurtData?.targetType ?? E_SkillTargetType.None, uuid, out buff);
        return FindDamages(skill, FindAttributes());
    }

    protected override (QVAttribute Own, QVAttribute Buffs)? FindAttributes() =>
        MonsterDataMgr.Instance.TryGetData(uuid, out var me) ? (me.attribute, me.addBuffAtt) : null;

    protected override bool FindTargetSetUpData(E_SkillTargetType targetType, ref List<UnitSetUpData> targets) => SkillTargets.Find(
        targetType, QVCombatMgr.Instance.GetOrCreateSetUpData(E_TeamUnitType.Monster),
        QVCombatMgr.Instance.GetOrCreateSetUpData(E_TeamUnitType.Player), setUpPos, ref targets);

    protected override bool TryGetEnemyDamageData(UnitSetUpData target, SkillHurtData hurt, QVAttribute? attribute,
        [NotNullWhen(true)] out QVDamageData? record)
    {
        record = null;
        if (!PlayerDataMgr.Instance.TryGetData(target.uuid, out var victim))
            return false;
        // In double precision: the largest part stays below nine tenths.
        long value = objectType == E_ObjectType.WorldBoss
            ? (long)(victim.fightValue * (double)Chance.Range(LeastBossPart, MostBossPart))
            : victim.attribute.coatardFinalLingguconsume;
        record = new QVDamageData { value = value, damageType = E_DamageType.Attack };
        return true;
    }

    protected override bool TryGetFriendlyDamageData(UnitSetUpData target, SkillHurtData hurt, QVAttribute? attribute, QVAttribute? buffs,
        [NotNullWhen(true)] out QVDamageData? record)
    {
        record = attribute != null && MonsterDataMgr.Instance.TryGetData(target.uuid, out var friend)
            ? GetSkillDamageData(hurt.hurtType, target.uuid, attribute, buffs, friend.attribute, friend.addBuffAtt)
            : null;
        return record != null;
    }
}
