using Engine.Lua;

namespace Engine;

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
