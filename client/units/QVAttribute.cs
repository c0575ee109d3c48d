namespace Client;

/// <summary>What a unit adds to its blows and takes off those of others. Each record owns two, from a pool.</summary>
public sealed class QVAttribute
{
    public float damageMarkUp;
    public float damageRemission;
    public float skillHurtCoe1;
    public float skillHurtCoe2;
    public long coatardFinalSilveroutput;
    public long coatardFinalLingguoutput;
    /// <summary>What a blow takes off.</summary>
    public long coatardFinalLingguconsume;
    public float coatardFinalKnockrate;
    public float coatardFinalKnockvalue;

    public void ResetData()
    {
        damageMarkUp = damageRemission = skillHurtCoe1 = skillHurtCoe2 = coatardFinalKnockrate = coatardFinalKnockvalue = 0;
        coatardFinalSilveroutput = coatardFinalLingguoutput = coatardFinalLingguconsume = 0;
    }

    internal void CopyFactorsTo(QVAttribute other) =>
        (other.damageMarkUp, other.damageRemission, other.skillHurtCoe1, other.skillHurtCoe2)
            = (damageMarkUp, damageRemission, skillHurtCoe1, skillHurtCoe2);

    /// <summary>The owner keeps an empty one, so that whoever still reads it never sees the values of the next owner.</summary>
    internal static void GiveBack(ref QVAttribute attribute)
    {
        attribute.ResetData();
        CObjectPool<QVAttribute>.ReclaimObject(attribute);
        attribute = new QVAttribute();
    }
}
