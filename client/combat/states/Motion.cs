namespace Client;

/// <summary>The parameters by which the states move a unit's animator.</summary>
static class Motion
{
    public static readonly int
        Idle = GameUtil.GetAnimParamHash("iIdle"), Action = GameUtil.GetAnimParamHash("iAction"),
        Walk = GameUtil.GetAnimParamHash("bWalk"), Run = GameUtil.GetAnimParamHash("bRun"),
        Hit = GameUtil.GetAnimParamHash("rHit"), Dead = GameUtil.GetAnimParamHash("rDead");

    public static readonly string HitState = GameUtil.GetAnimStateName(E_AnimStateType.Hit);
}
