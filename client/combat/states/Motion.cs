namespace Client;

/// <summary>The parameters by which the states move a unit's animator.</summary>
static class Motion
{
    public static readonly int
        Idle = GameUtil.GetAnimParamHash("iIdle"), Action = GameUtil.GetAnimParamHash("iAction"),
        Walk = GameUtil.GetAnimParamHash("bWalk"), Run = GameUtil.GetAnimParamHash("bRun"),
        Hit = GameUtil.GetAnimParamHash("rHit"), Dead = GameUtil.GetAnimParamHash("rDead");

    /// <summary>Of the states that no way leads out of before their end.</summary>
    public const string BusyTag = "Busy";

    public static readonly string HitState = GameUtil.GetAnimStateName(E_AnimStateType.Hit);
}
