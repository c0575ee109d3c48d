using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Client;

// From the clip that strikes to the hit points of those who are hit.
public partial class QVAIController
{
    /// <summary>What a skill does to everybody whom it hits; nothing when the unit or the skill is not known.</summary>
    public virtual List<QVDamageData>? GetSkillDamages(int skillId, out QVDamageBuffData? buff)
    {
        buff = null;
        return null;
    }

    public virtual List<QVDamageData>? GetSkillDamages(UnitSkillData skill, out QVDamageBuffData? buff)
    {
        buff = null;
        return null;
    }

    /// <summary>Gives nothing; kept for the scripts.</summary>
    public virtual List<QVDamageData>? GetSkillDamagesByTarget(int skillId, E_AnimStateType animState, Transform target) => null;

    /// <summary>Does nothing; kept for the scripts.</summary>
    public virtual void RecvDamage(float damage) { }

    /// <summary>Waits and tells those who are hit. The manager of the fight runs it, for the attacker may fall meanwhile.</summary>
    public IEnumerator OnStartCalcuSkillDamage(float delayTime, List<QVDamageData>? records, QVDamageBuffData? buff)
    {
        yield return new WaitSeconds(delayTime);
        for (int i = 0; i < records?.Count; i++)
            Guard.Run("A hit failed", static hit => MsgEvent.Broadcast(Event_Name.OnReceiveObjectDamage, hit), records[i]);
        for (int i = 0; i < buff?.beTheActorList.Count; i++)
            MsgEvent.Broadcast(Event_Name.OnReceiveBuffDamage, buff.beTheActorList[i], buff);
    }

    /// <summary>One record for each unit that the skill hits. In the finishing blow all enemies fall at once instead.</summary>
    protected List<QVDamageData> FindDamages(UnitSkillData? skill, (QVAttribute Own, QVAttribute Buffs)? attributes)
    {
        List<QVDamageData> records = [];
        var (attribute, buffs) = (attributes?.Own, attributes?.Buffs);
        if (skill?.hurtData is { } coefficients && attribute != null)
            (attribute.skillHurtCoe1, attribute.skillHurtCoe2) = (coefficients.skillHurtCoe1, coefficients.skillHurtCoe2);
        if (AIFSMMgr.CurFSMState == E_AIFSMState.InvinSeckillingState)
            MsgEvent.Broadcast(Event_Name.OnSeckillingEnemy, Object, unitType);
        else if (skill?.hurtData is { } hurt)
            CalcuSkillHurt(skill.skillId, hurt, attribute, buffs, records);
        return records;
    }

    /// <summary>The buff that a skill lays on those whom it hits. The game's own skills lay none; only the scripts do.</summary>
    protected virtual void CalcuSkillBuff(UnitSkillData? skill, E_SkillTargetType targetType, string targetUuid, out QVDamageBuffData? buff) =>
        buff = null;

    /// <summary>What a skill does to an enemy whom it hits. False when his record, or the attacker's, is not known.</summary>
    protected virtual bool TryGetEnemyDamageData(UnitSetUpData target, SkillHurtData hurt, QVAttribute? attribute,
        [NotNullWhen(true)] out QVDamageData? record)
    {
        record = null;
        return false;
    }

    protected virtual bool TryGetFriendlyDamageData(UnitSetUpData target, SkillHurtData hurt, QVAttribute? attribute, QVAttribute? buffs,
        [NotNullWhen(true)] out QVDamageData? record)
    {
        record = null;
        return false;
    }

    /// <summary>Whom a skill is aimed at.</summary>
    /// <returns>Whether they are enemies.</returns>
    protected virtual bool FindTargetSetUpData(E_SkillTargetType targetType, ref List<UnitSetUpData> targets) => false;

    protected virtual QVDamageData? GetSkillDamageData(E_SkillHurtType hurtType, string beUuid, QVAttribute anAttribute,
        QVAttribute? anAddBuff, QVAttribute? beAttribute, QVAttribute? beAddBuff)
    {
        switch (hurtType)
        {
            case E_SkillHurtType.Auxiliary:
                return CalcuAuxiliaryHurt(anAttribute);
            case E_SkillHurtType.Physical:
                return CalcuPhysicalHurt(anAttribute, anAddBuff, beAttribute, beAddBuff);
            case E_SkillHurtType.Magic:
                return CalcuMagicHurt(anAttribute, anAddBuff, beAttribute, beAddBuff);
            default:
                LogUtil.LogError("伤害数据为空，HurtType找不到:" + hurtType);
                return null;
        }
    }

    /// <summary>A heal.</summary>
    protected static QVDamageData CalcuAuxiliaryHurt(QVAttribute anAttribute) => new()
    {
        value = (long)(anAttribute.skillHurtCoe1 + anAttribute.skillHurtCoe2), attributeType = E_AttributeType.HP, damageType = E_DamageType.Auxiliary,
    };

    protected static QVDamageData CalcuPhysicalHurt(QVAttribute anAttribute, QVAttribute? anAddBuff, QVAttribute? beAttribute, QVAttribute? beAddBuff) =>
        GetRelatityDamageData(DamageCalcuUtil.PhysicalDamage(anAttribute, anAddBuff, beAttribute, beAddBuff), E_AttributeType.PhysicalAtk,
            anAttribute, anAddBuff, beAttribute, beAddBuff);

    protected static QVDamageData CalcuMagicHurt(QVAttribute anAttribute, QVAttribute? anAddBuff, QVAttribute? beAttribute, QVAttribute? beAddBuff) =>
        GetRelatityDamageData(DamageCalcuUtil.MagicDamage(anAttribute, anAddBuff, beAttribute, beAddBuff), E_AttributeType.MagicAtk,
            anAttribute, anAddBuff, beAttribute, beAddBuff);

    protected static QVDamageData GetRelatityDamageData(long value, E_AttributeType attributeType, QVAttribute anAttack, QVAttribute? anAddBuff,
        QVAttribute? beAttack, QVAttribute? beAddBuff)
    {
        var record = new QVDamageData { value = value, attributeType = attributeType, damageType = E_DamageType.Auxiliary };
        if (beAttack == null)
            return record;
        DamageCalcuUtil.IsDoageDamage(beAttack, beAddBuff);
        DamageCalcuUtil.IsKnockDamage(anAttack, anAddBuff);
        record.damageType = E_DamageType.Attack;
        return record;
    }

    void CalcuSkillHurt(int skillId, SkillHurtData hurt, QVAttribute? attribute, QVAttribute? buffs, List<QVDamageData> records)
    {
        if (hurt.targetType == E_SkillTargetType.Self)
        {
            if (attribute != null)
                Add(GetSkillDamageData(hurt.hurtType, uuid, attribute, buffs, attribute, buffs), uuid, Object);
            return;
        }
        List<UnitSetUpData> targets = [];
        bool areEnemies = FindTargetSetUpData(hurt.targetType, ref targets);
        foreach (var target in targets)
        {
            if (areEnemies ? TryGetEnemyDamageData(target, hurt, attribute, out var record)
                : TryGetFriendlyDamageData(target, hurt, attribute, buffs, out record))
                Add(record, target.uuid, target.go);
        }

        void Add(QVDamageData? record, string beUuid, SceneObject? beAttackGo)
        {
            if (record == null)
                return;
            (record.skillId, record.anUuid, record.anAttackGo, record.beUuid, record.beAttackGo) = (skillId, uuid, Object, beUuid, beAttackGo);
            records.Add(record);
        }
    }

    /// <summary>The clip has come to where the blow lands.</summary>
    void OnEffectFire(string animName)
    {
        if (IsDead || IsBlowOver || AIFSMMgr.CurFSMState == E_AIFSMState.Dead)
            return;
        int skillId = SharingBlackboard.fireSkillId;
        if (skillId < 1)
            LogUtil.LogError($"QVAIController.OnEffectFire--->要计算伤害时，技能ID出现错误:{cacheTranform}  {animName}   {uuid}");
        var records = GetSkillDamages(skillId, out var buff);
        if (records != null && !QVCombatMgr.IsNull)
            QVCombatMgr.Instance.SpawnSkillEffect(cacheTranform, QVConfigMgr.Instance.GetSkillEffectName(skillId), records, buff, this);
    }

    void OnAudioFire(string animName)
    {
        if (IsDead || AIFSMMgr.CurFSMState == E_AIFSMState.Dead)
            return;
        int skillId = SharingBlackboard.fireSkillId;
        if (skillId < 1)
            LogUtil.LogError($"QVAIController.OnAudioFire--->要计算伤害时，技能ID出现错误:{cacheTranform}  {animName}");
        if (QVConfigMgr.Instance.GetSkillSoundName(skillId) is { Length: > 0 } sound)
            MsgEvent.Broadcast(Event_Name.OnPlaySoundEffectAtPoint, sound, false);
    }
}
