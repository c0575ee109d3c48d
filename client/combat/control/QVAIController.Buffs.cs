namespace Client;

// What skills lay on the unit for a while. All of it is undone when it runs out, and when the unit falls.
public partial class QVAIController
{
    /// <summary>Turned to stone: it neither moves nor thinks.</summary>
    public bool IsLandification => !buffs.IsCanUpdateAI;

    /// <summary>A buff begins to work on the unit.</summary>
    public void AddBuffDamage(SkillBuffData buff)
    {
        bool isExistSameBuff = buffs.AddSkillBuff(buff);
        LogUtil.Log($"附加了buff:::{buff.buffType}   {isExistSameBuff}   {cacheTranform}   buff持续的时间:{buff.durationTime}");
    }

    /// <summary>Kept for the scripts: buffs end by themselves.</summary>
    public void RemoveBuffDamge() { }

    /// <param name="isExistSameBuff">Another of its kind is there: the effect shows already, or still.</param>
    void EffectBuffState(SkillBuffData buff, bool isAdd, bool isExistSameBuff)
    {
        switch (buff.buffType)
        {
            case E_BuffType.Landification:
                buffs.IsCanUpdateAI = !isAdd;
                Hold(isAdd);
                MsgEvent.Broadcast(Event_Name.OnShiHuaBuffEffect, uuid, isAdd);
                break;
            case E_BuffType.Freeze:
                Hold(isAdd);
                break;
            case E_BuffType.Silence or E_BuffType.Vertigo:
                if (isAdd)
                    ChangeState(E_AIFSMState.Meditate, null);
                break;
            case not (E_BuffType.Poison or E_BuffType.Chaos):
                EffectAttributeBuff(buff, isAdd);
                break;
        }
        if (isExistSameBuff || string.IsNullOrEmpty(buff.buffEffectName) || QVCombatMgr.IsNull)
            return;
        if (isAdd)
            QVCombatMgr.Instance.SpawnBuffEffect(cacheTranform, buff.buffEffectName);
        else
            QVCombatMgr.Instance.DespawnBuff(cacheTranform.Find(buff.buffEffectName));
    }

    /// <summary>What the unit's record adds to its blows, and what buffs add to that. Nothing for a unit without a record.</summary>
    protected virtual (QVAttribute Own, QVAttribute Buffs)? FindAttributes() => null;

    /// <summary>The server reckons with buffs of this kind; here they change no value.</summary>
    protected virtual void CalcuBuffAttributeValue(QVAttribute attribute, QVAttribute addBuffAtt, SkillBuffData buff, bool isAdd) { }

    protected static float GetRealityAddValue(E_SkillEffectValueType valueType, float curValue, float value) =>
        valueType == E_SkillEffectValueType.Value ? curValue : curValue * value;

    void EffectAttributeBuff(SkillBuffData buff, bool isAdd)
    {
        if (FindAttributes() is var (own, added))
            CalcuBuffAttributeValue(own, added, buff, isAdd);
    }

    void Hold(bool isHeld)
    {
        if (animator.IsAlive())
            animator.Speed = isHeld ? 0 : 1;
    }
}
