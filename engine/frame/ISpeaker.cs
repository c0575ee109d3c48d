namespace Engine;

/// <summary>The sound device, or nothing where nobody listens.</summary>
public interface ISpeaker : IDisposable
{
    /// <summary>A stream of 16-bit samples to the device; nothing when there is none.</summary>
    IVoice? Open(int channels, int rate);

    /// <summary>Once a frame.</summary>
    void Step();
}
