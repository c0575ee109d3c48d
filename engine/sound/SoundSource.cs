using Engine.Lua;

namespace Engine;

/// <summary>
/// Plays a clip. Whether it is playing follows the clock and not the device, so that the game behaves the same where
/// nobody listens.
/// </summary>
[InContent, LuaBound]
public sealed class SoundSource : Component
{
    /// <summary>Seconds of sound that are queued ahead, so that a long frame leaves no gap.</summary>
    const float Ahead = 3;

    SoundClip? clip;
    float volume = 1;
    IVoice? voice;
    double started;
    int next;
    bool plays, removesItself;

    [LuaBound] public SoundClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value)
                return;
            Stop();
            clip = value;
        }
    }

    [LuaBound] public bool Loop { get; set; }

    /// <summary>From 0 to 1.</summary>
    [LuaBound] public float Volume
    {
        get => volume;
        set
        {
            volume = Math.Clamp(value, 0, 1);
            if (voice != null)
                voice.Volume = volume;
        }
    }

    [LuaBound] public bool IsPlaying => plays && clip.IsAlive() && (Loop || Clock.ExactReal < started + clip.Length);

    /// <summary>Plays a clip once at a place; the source removes itself when it ends.</summary>
    public static SoundSource PlayAt(SoundClip clip, Vector3 position, float volume)
    {
        var thing = new SceneObject("Sound " + clip.Name);
        thing.Transform.Position = position;
        var source = thing.Add<SoundSource>();
        (source.Clip, source.Volume, source.removesItself) = (clip, volume, true);
        source.Play();
        return source;
    }

    /// <summary>From the start, also when it is playing.</summary>
    [LuaBound] public void Play()
    {
        Stop();
        if (!IsOn || !clip.IsAlive() || clip.Samples.Length == 0)
            return;
        (plays, started, next) = (true, Clock.ExactReal, 0);
        voice = App.Form.Speaker.Open(clip.Channels, clip.Rate);
        if (voice != null)
            voice.Volume = volume;
        Feed();
    }

    [LuaBound] public void Stop()
    {
        plays = false;
        voice?.Dispose();
        voice = null;
    }

    protected override void OnFrame()
    {
        if (IsPlaying)
            Feed();
        else if (voice is not { Queued: > 0 })
            End();
    }

    protected override void OnDisabled() => Stop();

    protected internal override void OnCopied(Component original, ObjectCopy copy)
    {
        var source = (SoundSource)original;
        (clip, Loop, volume) = (source.clip, source.Loop, source.volume);
    }

    void End()
    {
        Stop();
        if (removesItself)
            Object.DestroyLater();
    }

    void Feed()
    {
        var samples = clip!.Samples;
        int second = clip.Channels * clip.Rate;
        while (voice?.Queued < Ahead && (next < samples.Length || Loop))
        {
            next = next < samples.Length ? next : 0;
            int count = Math.Min(second, samples.Length - next);
            voice.Put(samples.AsSpan(next, count));
            next += count;
        }
    }
}
