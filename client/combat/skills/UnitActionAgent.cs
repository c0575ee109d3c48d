namespace Client;

/// <summary>The actions that a kind of unit can do.</summary>
[InContent]
public sealed class UnitActionAgent : DataAsset
{
    public List<UnitActionData> unitActionDataList = [];
}

/// <summary>One of them. Those named "attack…" and "skill…" are blows.</summary>
public sealed class UnitActionData
{
    public string? animClipDesc, animClipPath;
    public E_AnimStateType animStateType;
    public string? animName;
    public int skillId;
    public float effectFireTime, soundFireTime;
}
