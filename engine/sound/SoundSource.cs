using System.Buffers.Binary;
using System.Runtime.InteropServices;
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

/// <summary>Marks the place from which scenes were made to be heard. All sounds are heard alike, wherever they are.</summary>
[InContent]
public sealed class SoundListener : Component;

/// <summary>A sound of 16-bit samples.</summary>
[LuaBound]
public sealed class SoundClip(short[] samples, int channels, int rate) : EngineObject, ICopiedAsset
{
    public short[] Samples { get; private set; } = samples;
    public int Channels { get; } = channels;

    /// <summary>Samples a second for each channel.</summary>
    public int Rate { get; } = rate;

    /// <summary>Seconds.</summary>
    [LuaBound] public float Length { get; } = (float)samples.Length / channels / rate;

    /// <summary>The samples are gone, as after its bundle was unloaded with all objects.</summary>
    [LuaBound] public bool IsUnloaded => IsDestroyed;

    public EngineObject MakeCopy() => new SoundClip(Samples, Channels, Rate) { Name = Name };

    protected override void Destroy()
    {
        base.Destroy();
        Samples = [];
    }
}

/// <summary>Reads WAV files of 16-bit samples, one channel or two.</summary>
static class WavReader
{
    const int Head = 12, ChunkHead = 8, PlainSamples = 1;

    public static SoundClip Read(ReadOnlySpan<byte> bytes)
    {
        if (bytes.Length < Head || !bytes.StartsWith("RIFF"u8) || !bytes[8..].StartsWith("WAVE"u8))
            throw new InvalidDataException("it is no WAV file");
        int channels = 0, rate = 0;
        for (var rest = bytes[Head..]; rest.Length >= ChunkHead;)
        {
            // a length beyond the end is that of a file cut short: what is there can still be heard
            long length = Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(rest[4..]), rest.Length - ChunkHead);
            var chunk = rest.Slice(ChunkHead, (int)length);
            if (rest.StartsWith("fmt "u8))
                (channels, rate) = ReadForm(chunk);
            else if (rest.StartsWith("data"u8) && channels > 0)
                return new SoundClip(MemoryMarshal.Cast<byte, short>(chunk[..(chunk.Length / (2 * channels) * 2 * channels)]).ToArray(), channels, rate);
            rest = rest[(int)Math.Min(ChunkHead + length + (length & 1), rest.Length)..];
        }
        throw new InvalidDataException("it holds no samples");
    }

    static (int Channels, int Rate) ReadForm(ReadOnlySpan<byte> form)
    {
        if (form.Length < 16)
            throw new InvalidDataException("its form is cut short");
        int kind = BinaryPrimitives.ReadUInt16LittleEndian(form), channels = BinaryPrimitives.ReadUInt16LittleEndian(form[2..]);
        int rate = BinaryPrimitives.ReadInt32LittleEndian(form[4..]), bits = BinaryPrimitives.ReadUInt16LittleEndian(form[14..]);
        if (kind != PlainSamples || bits != 16 || channels is not (1 or 2) || rate is < 4000 or > 192_000)
            throw new InvalidDataException("only 16-bit samples in one channel or two can be played");
        return (channels, rate);
    }
}
