namespace Client;

/// <summary>
/// The buffs on one unit: copies that count down. What a buff does to the unit, and what ends with it, its controller knows.
/// </summary>
/// <param name="effect">Told of each buff that comes (true) or goes, and whether another of its kind is on the unit.</param>
public sealed class QVBuffMgr(Action<SkillBuffData, bool, bool> effect)
{
    readonly List<SkillBuffData> ownerBuffList = [];

    /// <summary>The unit thinks and moves. Turned to stone it does neither.</summary>
    public bool IsCanUpdateAI { get; set; } = true;

    /// <returns>Whether the unit has had one of its kind already.</returns>
    public bool AddSkillBuff(SkillBuffData buff)
    {
        bool isExistSameBuff = Has(buff.buffType);
        var own = new SkillBuffData
        {
            buffType = buff.buffType, buffEffectName = buff.buffEffectName, targetType = buff.targetType, durationTime = buff.durationTime,
            buffParam1 = buff.buffParam1, buffParam2 = buff.buffParam2,
        };
        ownerBuffList.Add(own);
        effect(own, true, isExistSameBuff);
        return isExistSameBuff;
    }

    /// <summary>Ends them all, the newest first.</summary>
    public void ClearSkillBuff()
    {
        while (ownerBuffList.Count > 0)
            Remove(ownerBuffList.Count - 1);
    }

    public void OnUpdate()
    {
        for (int i = 0; i < ownerBuffList.Count; i++)
        {
            if ((ownerBuffList[i].durationTime -= Clock.Delta) <= 0)
                Remove(i--);
        }
    }

    void Remove(int index)
    {
        var buff = ownerBuffList[index];
        ownerBuffList.RemoveAt(index);
        effect(buff, false, Has(buff.buffType));
    }

    bool Has(E_BuffType type)
    {
        foreach (var buff in ownerBuffList)
        {
            if (buff.buffType == type)
                return true;
        }
        return false;
    }
}
