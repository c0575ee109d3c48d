namespace Engine;

/// <summary>Sets a parameter of an animator: one value when the clip begins, and another one when it ends.</summary>
[InContent]
public sealed class AnimatorTrack : SequenceTrack<AnimatorClip>;

public sealed class AnimatorClip : ClipAsset
{
    /// <summary>The animator stands there or below.</summary>
    public NodePath Target;

    public string Parameter = "";
    public float Value = 1;
    public float? Afterwards;

    public override ClipPlay MakePlay(SequencePlayer player) => new Play(this, player);

    sealed class Play(AnimatorClip clip, SequencePlayer player) : ClipPlay
    {
        bool isSet;

        public override void OnFrame(float time, float duration)
        {
            if (isSet || clip.Target.In(player)?.Object.Below<Animator>(inactive: false) is not { } animator)
                return;
            isSet = true;
            animator.Set(clip.Parameter, clip.Value);
        }

        public override void OnPassed(float duration)
        {
            OnFrame(duration, duration);
            if (clip.Afterwards is { } value)
                clip.Target.In(player)?.Object.Below<Animator>(inactive: false)?.Set(clip.Parameter, value);
        }
    }
}
