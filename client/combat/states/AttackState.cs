namespace Client;

/// <summary>
/// Plays the clip of the chosen skill. The blow itself comes from the clip, when this state has been left already: it ends as soon
/// as the animator takes up the order.
/// </summary>
public sealed class AttackState(QVAIFSMMgr fsmMgr) : AIFSMState(fsmMgr, E_AIFSMState.Attacking)
{
    const int UsualDistance = 3;

    /// <summary>The kind of clip being played; 0 for none.</summary>
    int m_excuteActionId;
    string m_animStateName = "";
    int m_atkDistance;

    public override void OnEnter()
    {
        isStopActionCheck = true;
        if (Board.fireSkillId < 1)
        {
            ChangeState(E_AIFSMState.Meditate);
            return;
        }
        if (Me.SkillMgr.GetSkillData(Board.fireSkillId) is { } skill)
            m_atkDistance = skill.atkDistance < 1 ? UsualDistance : skill.atkDistance;
        if (!QVCombatGridMgr.Instance.IsMyHoldPos(Me.holdGridIndex, Me.cacheTranform))
        {
            ChangeState(E_AIFSMState.Chasing);
            return;
        }
        // its way may have ended before the cell it had booked, and the next one would stand in the same place
        QVCombatGridMgr.Instance.AddHoldPos(Me.holdGridIndex, Me.cacheTranform);
        if (!IsChaseAttackRange())
            DelayChangeState(E_AIFSMState.Chasing, Chance.Range(0.4f, 0.8f));
        else
        {
            GameUtil.LookAtTarget(Me.moveToTarget.cacheTransform, Board.trackGO!.Transform, false);
            PlayAttackAnim();
        }
    }

    public override void OnAction()
    {
        if (isStopActionCheck)
            return;
        bool isPlaying = m_excuteActionId >= 1, isChanging = Body?.IsChanging() == true;
        if (!Board.trackGO.IsAlive())
        {
            Body?.Set(Motion.Action, 0);
            if (isPlaying && isChanging)
                EndAttack();
            isStopActionCheck = true; // a blow that has not begun by now never does
            DelayChangeState(E_AIFSMState.SearchSetUpTarget, Chance.Range(0.4f, 0.8f));
        }
        else if (isPlaying && (IsChaseAttackRange() || Body?.IsInState(m_animStateName) == true))
        {
            if (!isChanging)
                return;
            Body?.Set(Motion.Action, 0);
            EndAttack();
            ChangeState(E_AIFSMState.Meditate);
        }
        else if (!isPlaying && Board.fireSkillId > 0)
            PlayAttackAnim();
        else if (stayMaxTime == 0)
            DelayChangeState(E_AIFSMState.Chasing, Chance.Range(0.8f, 1.2f));
    }

    public override void DelayChangeState(E_AIFSMState state, float delay) => Arm(state, delay);

    public override void OnLeave()
    {
        base.OnLeave();
        SetMotion(Motion.Action, 0);
        (isStopActionCheck, m_excuteActionId, m_animStateName) = (true, 0, "");
    }

    bool IsChaseAttackRange() => Board.IsArriedTrackDistance(m_atkDistance);

    void PlayAttackAnim()
    {
        string clip = Me.SkillMgr.GetSkillAnimName(Board.fireSkillId);
        m_animStateName = GameUtil.GetAnimStateNameByShortName(clip);
        m_excuteActionId = (int)GameUtil.GetAnimTypeByShortName(clip);
        SetMotion(Motion.Action, m_excuteActionId);
        isStopActionCheck = Me.IsBlowOver = false;
    }

    void EndAttack()
    {
        Me.SkillMgr.SetSkillCDTime(Board.fireSkillId);
        Me.UpdateAttackSpeed();
        (m_excuteActionId, isStopActionCheck) = (0, true);
    }
}
