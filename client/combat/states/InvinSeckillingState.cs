namespace Client;

/// <summary>Plays a skill that nothing interrupts and that strikes all enemies down. Scripts send units here.</summary>
public sealed class InvinSeckillingState(QVAIFSMMgr fsmMgr) : AIFSMState(fsmMgr, E_AIFSMState.InvinSeckillingState)
{
    int m_excuteActionId;
    string m_animStateName = "";
    /// <summary>The clip has begun; its end is awaited.</summary>
    bool m_startCheckTranAnim;

    public override void OnEnter()
    {
        int skillId = Me.SkillMgr.GetFirstFireSkillId();
        if (skillId < 1)
            skillId = Me.SkillMgr.GetRandomSkillId();
        Board.fireSkillId = skillId;
        m_startCheckTranAnim = false;
        if (skillId > 0)
        {
            PlayAttackAnim(skillId);
            Me.SkillMgr.SetSkillCDTime(skillId);
            return;
        }
        LogUtil.LogError($"InvinSeckillingState:Play Skill id not found.{skillId}  dataCount:{Me.SkillMgr.GetSkillDataCount()}  {Me}");
        ChangeState(E_AIFSMState.Meditate);
    }

    public override void OnUpdate()
    {
        base.OnUpdate();
        if (m_excuteActionId < 1)
            return;
        if (Body?.IsInState(m_animStateName) == true)
        {
            Body.Set(Motion.Action, 0);
            m_startCheckTranAnim = true;
        }
        else if (m_startCheckTranAnim && Body?.IsChanging() != true)
        {
            m_excuteActionId = 0;
            ChangeState(E_AIFSMState.Meditate);
        }
    }

    public override void OnLeave()
    {
        base.OnLeave();
        Body?.Set(Motion.Action, 0);
        (m_excuteActionId, m_animStateName, m_startCheckTranAnim) = (0, "", false);
    }

    void PlayAttackAnim(int skillId)
    {
        string clip = Me.SkillMgr.GetSkillAnimName(skillId);
        m_animStateName = GameUtil.GetAnimStateNameByShortName(clip);
        m_excuteActionId = (int)GameUtil.GetAnimTypeByShortName(clip);
        Body?.Set(Motion.Action, m_excuteActionId);
        Me.IsBlowOver = false;
    }
}
