using SDL;
using static SDL.SDL3;

namespace Engine.Windowed;

sealed unsafe class SdlVoice(SdlSpeaker speaker, int channels, int rate) : IVoice
{
    SDL_AudioStream* stream;
    float volume = 1;

    public float Volume
    {
        set => SDL_SetAudioStreamGain(stream, volume = value);
    }

    public float Queued => stream == null ? float.MaxValue : (float)SDL_GetAudioStreamQueued(stream) / sizeof(short) / (channels * rate);

    /// <summary>From now on the device plays it. What was queued for the device before is gone with that one.</summary>
    public void Bind(SDL_AudioDeviceID device)
    {
        var form = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_S16LE, channels = channels, freq = rate };
        stream = SDL_CreateAudioStream(&form, &form);
        SDL_SetAudioStreamGain(stream, volume);
        SDL_BindAudioStream(device, stream);
    }

    public void Put(ReadOnlySpan<short> samples)
    {
        fixed (short* data = samples)
            SDL_PutAudioStreamData(stream, (nint)data, samples.Length * sizeof(short));
    }

    public void Dispose()
    {
        if (stream != null)
            speaker.FadeOut(this, stream);
        stream = null;
    }
}
