namespace Client;

/// <summary>An axis that a place or a direction leaves out.</summary>
public enum IgnoreAxis : sbyte { None = -1, All = 0, X = 1, Y = 2, Z = 3 }

/// <summary>A monster or boss of a fight.</summary>
public sealed class MonsterData : UnitData, ICloneable
{
    public string title = "";
    public int modelID;
    /// <summary>The cell on which it appears.</summary>
    public int initGridIndex;
    public Vector3 bornPoint;
    public float patroRadius;
    /// <summary>Where it patrols, seen from where it appeared.</summary>
    public Vector3 patrolRelativePoint;
    public IgnoreAxis patrolIgnoreAxis;
    public QVAttribute attribute = CObjectPool<QVAttribute>.CreateObject();
    /// <summary>What buffs add.</summary>
    public QVAttribute addBuffAtt = CObjectPool<QVAttribute>.CreateObject();
    /// <summary>In the order of their use. Records share the array.</summary>
    public int[]? skillIds;
    public long curHP, maxHP;
    /// <summary>Its wave names its cell.</summary>
    public bool isSpePosSpawn;
    public bool isShowPercentBar;

    public MonsterData() => unitType = E_UnitType.Monster;

    public void AddSkills(string skillIdStrs) => skillIds = SkillList.Read(skillIdStrs, skillIds);

    public void AddSkills(int[] skillIds) => this.skillIds = skillIds;

    /// <summary>For use again. Who it is stays.</summary>
    public void ClearData()
    {
        (title, modelID, initGridIndex, skillIds) = ("", 0, 0, null);
        (bornPoint, patroRadius, patrolRelativePoint, patrolIgnoreAxis) = (Vector3.Zero, 0, Vector3.Zero, IgnoreAxis.None);
        curHP = maxHP = 0;
        isSpePosSpawn = isShowPercentBar = false;
    }

    /// <summary>The end of the record.</summary>
    public void Destory()
    {
        QVAttribute.GiveBack(ref attribute);
        QVAttribute.GiveBack(ref addBuffAtt);
        ClearData();
    }

    public override string ToString() => "怪物ID:" + tempId + "   名称：" + name + " 当前等级：" + level;

    public object Clone()
    {
        var copy = new MonsterData
        {
            uid = uid, tempId = tempId, name = name, level = level, title = title, modelID = modelID, initGridIndex = initGridIndex,
            bornPoint = bornPoint, patroRadius = patroRadius, patrolRelativePoint = patrolRelativePoint,
            patrolIgnoreAxis = patrolIgnoreAxis, skillIds = skillIds, curHP = curHP, maxHP = maxHP, isSpePosSpawn = isSpePosSpawn,
        };
        attribute.CopyFactorsTo(copy.attribute);
        return copy;
    }
}
