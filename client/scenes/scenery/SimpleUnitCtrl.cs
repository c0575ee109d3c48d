namespace Client;

/// <summary>On a model that is only looked at: tells the scripts what its clips tell, and lets a blow be played once.</summary>
[InContent, LuaBound]
public sealed class SimpleUnitCtrl : Component
{
    static readonly string[] Blows =
    [
        .. new[]
        {
            E_AnimStateType.Attack_01, E_AnimStateType.Attack_02, E_AnimStateType.Attack_03,
            E_AnimStateType.Skill_01, E_AnimStateType.Skill_02, E_AnimStateType.Skill_03,
        }.Select(GameUtil.GetAnimStateName),
    ];

    static readonly int Action = GameUtil.GetAnimParamHash("iAction");

    /// <summary>Called with the clip's name when it wants an effect, and when it wants a sound.</summary>
    public LuaFunction? effectFireFunc, audioFireFunc;

    Animator? m_anim;

    /// <summary>A clip wants an effect: effectFireFunc hears of it.</summary>
    [ByName]
    public void OnEffectFireEvent(string animName) => effectFireFunc?.Call(animName);

    /// <summary>A clip wants a sound: audioFireFunc hears of it.</summary>
    [ByName]
    public void OnAudioFireEvent(string animName) => audioFireFunc?.Call(animName);

    protected override void OnCreated() => m_anim = Object.Get<Animator>();

    protected override void OnFrame()
    {
        if (m_anim.IsAlive() && m_anim.GetInt(Action) > 0 && Array.Exists(Blows, blow => m_anim.IsInState(blow)))
            m_anim.Set(Action, 0);
    }

    protected override void OnDestroyed()
    {
        effectFireFunc?.Dispose();
        audioFireFunc?.Dispose();
        effectFireFunc = audioFireFunc = null;
    }
}
