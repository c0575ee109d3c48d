namespace Engine;

/// <summary>The sound device, or nothing where nobody listens.</summary>
public interface ISpeaker : IDisposable
{
    /// <summary>A stream of 16-bit samples to the device; nothing when there is none.</summary>
    IVoice? Open(int channels, int rate);

    /// <summary>Once a frame.</summary>
    void Step();
}

/// <summary>One stream of sound. Its owner keeps some time of it queued; disposing of it lets it fade quickly.</summary>
public interface IVoice : IDisposable
{
    /// <summary>From 0 to 1.</summary>
    float Volume { set; }

    /// <summary>Seconds that were put in and have not been heard yet.</summary>
    float Queued { get; }

    void Put(ReadOnlySpan<short> samples);
}
