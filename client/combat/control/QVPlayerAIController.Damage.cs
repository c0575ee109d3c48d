namespace Client;

// Whom a disciple hits, and how hard: as hard as he himself is worth, whoever is hit.
public partial class QVPlayerAIController
{
    public override List<QVDamageData>? GetSkillDamages(int skillId, out QVDamageBuffData? buff)
    {
        buff = null;
        TryGetPlayerData(uuid, out var me);
        var skill = SkillMgr.GetSkillData(skillId);
        if (me != null && skill != null)
            return FindDamages(skill, me.attribute, me.addBuffAtt);
        LogUtil.LogError("QVPlayerAIController.GetSkillDamages-->When calculating skill damage, there is something wrong with skill data "
            + $"or player data:{skillId}  {skill}   {me}");
        return null;
    }

    protected override bool FindTargetSetUpData(E_SkillTargetType targetType, ref List<UnitSetUpData> targets) =>
        SkillTargets.Find(targetType, GetFriendlySetUpData(), GetEnemySetUpData(), setUpPos, ref targets);

    protected override QVDamageData? HurtEnemy(UnitSetUpData target, SkillHurtData hurt, QVAttribute? attribute) =>
        attribute != null && (isPVP ? TryGetEnemyPlayerData(target.uuid, out _) : MonsterDataMgr.Instance.ContainsData(target.uuid))
            ? Strike(attribute)
            : null;

    /// <summary>A skill that helps heals friends; any other hurts them like enemies.</summary>
    protected override QVDamageData? HurtFriend(UnitSetUpData target, SkillHurtData hurt, QVAttribute? attribute, QVAttribute? buffs)
    {
        if (attribute == null || !TryGetPlayerData(target.uuid, out var friend))
            return null;
        return hurt.hurtType == E_SkillHurtType.Auxiliary
            ? GetSkillDamageData(hurt.hurtType, target.uuid, attribute, buffs, friend.attribute, friend.addBuffAtt)
            : Strike(attribute);
    }

    static QVDamageData Strike(QVAttribute attribute) => new() { value = attribute.coatardFinalLingguconsume, damageType = E_DamageType.Attack };
}
