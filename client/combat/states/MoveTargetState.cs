namespace Client;

/// <summary>
/// Runs to the point that the controller was given. The end is reported once, however it comes: others wait for it. Where no way
/// is found at the second try, the unit is set down at its goal.
/// </summary>
public sealed class MoveTargetState(QVAIFSMMgr fsmMgr) : AIFSMState(fsmMgr, E_AIFSMState.MoveTarget)
{
    const float WayComesWithin = 3;

    bool isUnderWay, isAwaited, hasTriedAgain;
    float wayComesIn;

    public override void OnEnter() => (isUnderWay, isAwaited, hasTriedAgain, wayComesIn) = (false, true, false, WayComesWithin);

    public override void OnUpdate()
    {
        if (isUnderWay)
            SetPace();
        if (isUnderWay || (wayComesIn -= Clock.Delta) > 0)
            return;
        var goal = Me.moveToTarget.targetPos;
        if (hasTriedAgain)
        {
            Me.moveToTarget.cacheTransform!.Position = goal;
            OnFinishPath();
            Me.onFinishPathCallback?.Invoke();
            return;
        }
        hasTriedAgain = true;
        Me.MoveToTarget(goal);
        wayComesIn = WayComesWithin;
    }

    public override void OnStartPath(bool isSerachPathFinish)
    {
        isUnderWay = isSerachPathFinish;
        SetMotion(Motion.Run, isSerachPathFinish);
        SetPace();
    }

    public override void OnStopPath(bool isFinishStop)
    {
        SetMotion(Motion.Run, false);
        // a way that is given up for the sake of another one has not failed
        wayComesIn = isUnderWay ? WayComesWithin : 0;
        isUnderWay = false;
    }

    public override void OnFinishPath()
    {
        SetMotion(Motion.Run, false);
        isAwaited = false;
        ChangeState(E_AIFSMState.Meditate);
        Me.OnMoveTargetEnd(E_AIFSMState.MoveTarget);
    }

    public override void OnLeave()
    {
        base.OnLeave();
        SetMotion(Motion.Run, false);
        if (!isAwaited)
            return;
        isAwaited = false;
        Me.OnMoveTargetEnd(E_AIFSMState.MoveTarget);
    }

    void SetPace() => Me.SetMoveSpeed(IsBusy ? 0 : Board.runSpeed);
}
