using SDL;
using static SDL.SDL3;

namespace Engine.Windowed;

/// <summary>The sound device. Without one, or when it is taken away, the game goes on in silence.</summary>
sealed unsafe class SdlSpeaker : ISpeaker
{
    readonly SDL_AudioDeviceID device;

    public SdlSpeaker()
    {
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (device == 0)
            EngineLog.Plain($"There is no sound: {SDL_GetError()}");
    }

    public IVoice? Open(int channels, int rate)
    {
        if (device == 0)
            return null;
        var form = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_S16LE, channels = channels, freq = rate };
        var stream = SDL_CreateAudioStream(&form, &form);
        if (stream == null)
            return null;
        if (SDL_BindAudioStream(device, stream))
            return new SdlVoice(stream, channels * rate);
        SDL_DestroyAudioStream(stream);
        return null;
    }

    public void Dispose()
    {
        if (device != 0)
            SDL_CloseAudioDevice(device);
    }
}
