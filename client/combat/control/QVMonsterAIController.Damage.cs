namespace Client;

// Whom a monster hits, and how hard: a disciple loses what he himself is worth, whoever strikes him.
public partial class QVMonsterAIController
{
    const float LeastBossPart = 0.75f, MostBossPart = 0.9f;

    public override List<QVDamageData>? GetSkillDamages(int skillId, out QVDamageBuffData? buff)
    {
        buff = null;
        MonsterDataMgr.Instance.TryGetData(uuid, out var me);
        return FindDamages(SkillMgr.GetSkillData(skillId), me?.attribute, me?.addBuffAtt);
    }

    protected override bool FindTargetSetUpData(E_SkillTargetType targetType, ref List<UnitSetUpData> targets) => SkillTargets.Find(
        targetType, QVCombatMgr.Instance.GetOrCreateSetUpData(E_TeamUnitType.Monster),
        QVCombatMgr.Instance.GetOrCreateSetUpData(E_TeamUnitType.Player), setUpPos, ref targets);

    protected override QVDamageData? HurtEnemy(UnitSetUpData target, SkillHurtData hurt, QVAttribute? attribute)
    {
        if (!PlayerDataMgr.Instance.TryGetData(target.uuid, out var victim))
            return null;
        // In double precision: the largest part stays below nine tenths.
        long value = objectType == E_ObjectType.WorldBoss
            ? (long)(victim.fightValue * (double)Chance.Range(LeastBossPart, MostBossPart))
            : victim.attribute.coatardFinalLingguconsume;
        return new QVDamageData { value = value, damageType = E_DamageType.Attack };
    }

    protected override QVDamageData? HurtFriend(UnitSetUpData target, SkillHurtData hurt, QVAttribute? attribute, QVAttribute? buffs) =>
        attribute != null && MonsterDataMgr.Instance.TryGetData(target.uuid, out var friend)
            ? GetSkillDamageData(hurt.hurtType, target.uuid, attribute, buffs, friend.attribute, friend.addBuffAtt)
            : null;
}
