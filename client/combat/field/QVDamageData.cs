namespace Client;

/// <summary>What a blow takes from one unit, or a heal gives it. Whoever hears of it keeps nothing of it.</summary>
public sealed class QVDamageData : CObjectPool<QVDamageData>
{
    public long value;
    public string anUuid = "";
    public SceneObject? anAttackGo;
    public string beUuid = "";
    public SceneObject? beAttackGo;
    public int skillId;
    public E_DamageImpactType impactType;
    public E_DamageType damageType;
    public E_AttributeType attributeType = E_AttributeType.None;

    public void Reset()
    {
        (anUuid, beUuid, anAttackGo, beAttackGo) = ("", "", null, null);
        (impactType, damageType, attributeType, skillId) = (E_DamageImpactType.None, E_DamageType.None, E_AttributeType.None, 0);
    }

    public void Destroy()
    {
        Reset();
        ReclaimObject(this);
    }
}

public enum E_DamageImpactType : sbyte { None = 0, MarkUp = 1, CutDown = 2 }

public enum E_AttributeType : sbyte
{
    None = -1, HP = 0, PhysicalAtk = 1, MagicAtk = 2, PhysicalDef = 3, MagicDef = 4, KnockRate = 5, DodgeRate = 6, AttackSpeed = 7, Max = 8,
}

/// <summary>
/// The same buff for several units at once. Nothing in the game makes one yet: its own skills lay no buffs, those of a server's content
/// may, through <see cref="QVAIController.AddBuffDamage"/>.
/// </summary>
public sealed class QVDamageBuffData : CObjectPool<QVDamageBuffData>
{
    public SkillBuffData? buffData;
    /// <summary>The uids of those who get it.</summary>
    public readonly List<string> beTheActorList = [];

    public void Destroy()
    {
        beTheActorList.Clear();
        buffData = null;
        ReclaimObject(this);
    }
}
