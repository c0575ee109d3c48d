namespace Client;

/// <summary>
/// What the strength of the fighters adds to a blow: nothing. What a blow takes follows from the records alone, and none is dodged
/// or hits harder; yet each draws its chance, so that a fight with a seed goes the same way whatever is counted here one day.
/// </summary>
public static class DamageCalcuUtil
{
    public static long PhysicalDamage(QVAttribute? anAttack, QVAttribute? anAddBuff, QVAttribute? beAttack, QVAttribute? beAddBuff) => 0;

    public static long MagicDamage(QVAttribute? anAttack, QVAttribute? anAddBuff, QVAttribute? beAttack, QVAttribute? beAddBuff) => 0;

    public static bool IsDoageDamage(QVAttribute? attribute, QVAttribute? buffAttribute) => DrawPercent();

    public static bool IsKnockDamage(QVAttribute? attribute, QVAttribute? buffAttribute) => DrawPercent();

    static bool DrawPercent()
    {
        RandomUtil.GetRandom();
        return false;
    }
}
