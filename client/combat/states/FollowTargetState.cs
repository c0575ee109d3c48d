namespace Client;

/// <summary>Keeps near somebody, straight over whatever lies between. Scripts send units here.</summary>
public sealed class FollowTargetState(QVAIFSMMgr fsmMgr) : AIFSMState(fsmMgr, E_AIFSMState.FollowTarget)
{
    const float m_followSpeed = 1.5f, TurnSpeed = 20;

    float m_followDistance;

    public override void OnEnter()
    {
        if (!Board.followGO.IsAlive())
            return;
        Body?.Set(Motion.Run, true);
        m_followDistance = Board.followDistance;
    }

    public override void OnUpdate()
    {
        if (Board.followGO.OrNull() is not { } leader)
            return;
        var me = Me.cacheTranform;
        var way = leader.Transform.Position - me.Position;
        bool isNear = way.Length() <= m_followDistance;
        Body?.Set(Motion.Run, !isNear);
        if (isNear)
            return;
        if (Clock.Delta > 0)
            me.Rotation = Maths.Blend(me.Rotation, Maths.Facing(way), Clock.Delta * TurnSpeed);
        me.Move(Vector3.UnitZ * m_followSpeed * Clock.Delta, ownAxes: true);
    }

    public override void OnLeave()
    {
        base.OnLeave();
        Body?.Set(Motion.Run, false);
    }
}
