using SDL;
using static SDL.SDL3;

namespace Engine.Windowed;

/// <param name="samplesPerSecond">Of all channels together.</param>
sealed unsafe class SdlVoice(SdlSpeaker speaker, SDL_AudioStream* stream, int samplesPerSecond) : IVoice
{
    SDL_AudioStream* stream = stream;

    public float Volume
    {
        set => SDL_SetAudioStreamGain(stream, value);
    }

    public float Queued => (float)SDL_GetAudioStreamQueued(stream) / sizeof(short) / samplesPerSecond;

    public void Put(ReadOnlySpan<short> samples)
    {
        fixed (short* data = samples)
            SDL_PutAudioStreamData(stream, (nint)data, samples.Length * sizeof(short));
    }

    public void Dispose()
    {
        if (stream != null)
            speaker.FadeOut(stream);
        stream = null;
    }
}
