namespace Client;

// What skills lay on the unit for a while. All of it is undone when it runs out, and when the unit falls.
public partial class QVAIController
{
    /// <summary>Copies that count down.</summary>
    readonly List<SkillBuffData> ownerBuffList = [];

    public void AddBuffDamage(SkillBuffData buff)
    {
        bool isExistSameBuff = HasBuff(buff.buffType);
        var own = new SkillBuffData
        {
            buffType = buff.buffType, buffEffectName = buff.buffEffectName, targetType = buff.targetType, durationTime = buff.durationTime,
            buffParam1 = buff.buffParam1, buffParam2 = buff.buffParam2,
        };
        ownerBuffList.Add(own);
        LogUtil.Log($"附加了buff:::{buff.buffType}   {isExistSameBuff}   {cacheTranform}   buff持续的时间:{buff.durationTime}");
        EffectBuffState(own, true, isExistSameBuff);
    }

    /// <summary>Kept for the scripts: buffs end by themselves.</summary>
    public void RemoveBuffDamge() { }

    void UpdateBuffs()
    {
        for (int i = 0; i < ownerBuffList.Count; i++)
        {
            var buff = ownerBuffList[i];
            buff.durationTime -= Clock.Delta;
            if (buff.durationTime > 0)
                continue;
            ownerBuffList.RemoveAt(i--);
            EffectBuffState(buff, false, HasBuff(buff.buffType));
        }
    }

    void EndBuffs()
    {
        while (ownerBuffList.Count > 0)
        {
            var buff = ownerBuffList[^1];
            ownerBuffList.RemoveAt(ownerBuffList.Count - 1);
            EffectBuffState(buff, false, HasBuff(buff.buffType));
        }
    }

    bool HasBuff(E_BuffType type)
    {
        foreach (var buff in ownerBuffList)
        {
            if (buff.buffType == type)
                return true;
        }
        return false;
    }

    /// <param name="isExistSameBuff">Another of its kind is there: the effect shows already, or still.</param>
    void EffectBuffState(SkillBuffData buff, bool isAdd, bool isExistSameBuff)
    {
        switch (buff.buffType)
        {
            case E_BuffType.Landification:
                IsLandification = isAdd;
                Hold(isAdd);
                MsgEvent.Broadcast(Event_Name.OnShiHuaBuffEffect, uuid, isAdd);
                break;
            case E_BuffType.Freeze:
                Hold(isAdd);
                break;
            case E_BuffType.Silence or E_BuffType.Vertigo when isAdd:
                ChangeState(E_AIFSMState.Meditate, null);
                break;
        }
        if (isExistSameBuff || string.IsNullOrEmpty(buff.buffEffectName) || QVCombatMgr.IsNull)
            return;
        if (isAdd)
            QVCombatMgr.Instance.SpawnBuffEffect(cacheTranform, buff.buffEffectName);
        else
            QVCombatMgr.Instance.DespawnBuff(cacheTranform.Find(buff.buffEffectName));
    }

    void Hold(bool isHeld)
    {
        if (animator.IsAlive())
            animator.Speed = isHeld ? 0 : 1;
    }
}
