namespace Engine;

/// <summary>Plays a sound from where the clip begins to where it ends.</summary>
[InContent]
public sealed class SoundTrack : SequenceTrack<SoundTrackClip>;

public sealed class SoundTrackClip : ClipAsset
{
    public SoundClip? Sound;
    public float Volume = 1;

    public override ClipPlay MakePlay(SequencePlayer player) => new Play(this, player);

    sealed class Play(SoundTrackClip clip, SequencePlayer player) : ClipPlay
    {
        /// <summary>Sounds go quiet instead of breaking off.</summary>
        const float FadeSeconds = 0.5f;

        SoundSource? source;

        public override void OnFrame(float time, float duration)
        {
            if (source == null)
            {
                source = new SceneObject("Sound", player.Transform).Add<SoundSource>();
                source.Clip = clip.Sound;
                source.Play();
            }
            source.Volume = clip.Volume * Math.Min(1, (duration - time) / FadeSeconds);
        }

        public override void OnPassed(float duration) => OnEnd();

        public override void OnEnd()
        {
            if (source.IsAlive())
                source.Object.DestroyLater();
        }
    }
}
