using SDL;
using static SDL.SDL3;

namespace Engine.Windowed;

/// <summary>The sound device. Without one, or when it is taken away, the game goes on in silence.</summary>
sealed unsafe class SdlSpeaker : ISpeaker
{
    /// <summary>Seconds.</summary>
    const float Fade = 0.3f;

    const int StepFrames = 32;

    readonly SDL_AudioDeviceID device;
    readonly List<nint> fading = [];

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
        RemoveFaded();
        var form = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_S16LE, channels = channels, freq = rate };
        var stream = SDL_CreateAudioStream(&form, &form);
        if (stream == null)
            return null;
        if (SDL_BindAudioStream(device, stream))
            return new SdlVoice(this, stream, channels * rate);
        SDL_DestroyAudioStream(stream);
        return null;
    }

    /// <summary>Lets go of a stream. Cut off in the middle of a wave, it would end with a crack.</summary>
    public void FadeOut(SDL_AudioStream* stream)
    {
        RemoveFaded();
        if (SDL_GetAudioStreamAvailable(stream) <= 0)
        {
            SDL_DestroyAudioStream(stream);
            return;
        }
        // the device waits for the lock, so that it misses nothing
        SDL_LockAudioStream(stream);
        SDL_AudioSpec form;
        SDL_GetAudioStreamFormat(stream, null, &form);
        int step = StepFrames * form.channels * ((int)form.format & 0xFF) / 8, steps = (int)(Fade * form.freq) / StepFrames;
        byte[] rest = new byte[steps * step], faded = new byte[rest.Length];
        fixed (byte* from = rest, to = faded)
        {
            int length = Math.Max(0, SDL_GetAudioStreamData(stream, (nint)from, rest.Length));
            for (int i = 0; i < steps; i++)
                SDL_MixAudio(to + i * step, from + i * step, form.format, (uint)step, 1 - (float)i / steps);
            SDL_ClearAudioStream(stream);
            SDL_SetAudioStreamFormat(stream, &form, null);
            SDL_SetAudioStreamGain(stream, 1);
            SDL_PutAudioStreamData(stream, (nint)to, length);
        }
        SDL_FlushAudioStream(stream);
        SDL_UnlockAudioStream(stream);
        fading.Add((nint)stream);
    }

    void RemoveFaded() => fading.RemoveAll(stream =>
    {
        bool isOver = SDL_GetAudioStreamAvailable((SDL_AudioStream*)stream) <= 0;
        if (isOver)
            SDL_DestroyAudioStream((SDL_AudioStream*)stream);
        return isOver;
    });

    public void Dispose()
    {
        if (device != 0)
            SDL_CloseAudioDevice(device);
    }
}
