namespace Engine;

/// <summary>Shows an object while the clip lasts.</summary>
[InContent]
public sealed class ActivateTrack : SequenceTrack<ActivateClip>;

public sealed class ActivateClip : ClipAsset
{
    public NodePath Target;

    /// <summary>It stays afterwards.</summary>
    public bool Stays;

    public override ClipPlay MakePlay(SequencePlayer player) => new Play(this, player);

    sealed class Play(ActivateClip clip, SequencePlayer player) : ClipPlay
    {
        public override void OnFrame(float time, float duration) => clip.Target.In(player)?.Object.SetActive(true);

        public override void OnPassed(float duration) => clip.Target.In(player)?.Object.SetActive(clip.Stays);
    }
}
