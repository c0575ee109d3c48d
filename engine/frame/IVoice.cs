namespace Engine;

/// <summary>One stream of sound. Its owner keeps some time of it queued; disposing of it lets it fade quickly.</summary>
public interface IVoice : IDisposable
{
    /// <summary>From 0 to 1.</summary>
    float Volume { set; }

    /// <summary>Seconds that were put in and have not been heard yet.</summary>
    float Queued { get; }

    void Put(ReadOnlySpan<short> samples);
}
