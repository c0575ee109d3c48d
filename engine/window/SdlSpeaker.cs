using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Windowed;

/// <summary>
/// The sound device. Where there is none, or while it is gone, the game goes on in silence; it is looked for again from time to
/// time, and what plays by then is heard.
/// </summary>
sealed unsafe class SdlSpeaker : ISpeaker
{
    /// <summary>Seconds.</summary>
    const float Fade = 0.3f, FirstPause = 2, LongestPause = 120;

    const int StepFrames = 32;
    const string Silence = "dummy";

    static bool isLost;

    readonly List<SdlVoice> voices = [];
    readonly List<nint> fading = [];
    SDL_AudioDeviceID device;
    double nextTry;
    float pause = FirstPause;

    public SdlSpeaker()
    {
        isLost = false;
        SilenceSystem();
        OpenDevice();
    }

    /// <summary>The system says that a device was taken away or its server has ended.</summary>
    public static void DeviceHasGone() => isLost = true;

    public IVoice? Open(int channels, int rate)
    {
        if (device == 0)
            return null;
        RemoveFaded();
        var voice = new SdlVoice(this, channels, rate);
        voice.Bind(device);
        voices.Add(voice);
        return voice;
    }

    public void Step()
    {
        if (isLost)
            (isLost, nextTry) = (false, Clock.ExactReal + FirstPause);
        if (Clock.ExactReal < nextTry)
            return;
        CloseDevice();
        OpenDevice();
        voices.ForEach(voice => voice.Bind(device));
    }

    public void Dispose() => CloseDevice();

    void OpenDevice()
    {
        nextTry = double.MaxValue;
        if (TryOpen())
        {
            pause = FirstPause;
            return;
        }
        if (pause == FirstPause)
            EngineLog.Plain($"There is no sound: {SDL_GetError()}"); // once is enough
        CloseDevice();
        // it takes the sound as fast as a real one would
        string? wanted = SDL_GetHint(SDL_HINT_AUDIO_DRIVER);
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, Silence, SDL_HintPriority.SDL_HINT_OVERRIDE);
        TryOpen();
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        if (wanted != null)
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, wanted);
        nextTry = Clock.ExactReal + pause;
        pause = MathF.Min(pause * 2, LongestPause);
    }

    bool TryOpen()
    {
        device = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) ? SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null) : 0;
        if (device != 0)
            Limiter.Watch(device);
        return device != 0;
    }

    /// <summary>All streams end with it.</summary>
    void CloseDevice()
    {
        fading.Clear();
        if (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) != 0)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        device = 0;
    }

    /// <summary>Lets go of a stream. Cut off in the middle of a wave, it would end with a crack.</summary>
    public void FadeOut(SdlVoice voice, SDL_AudioStream* stream)
    {
        voices.Remove(voice);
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

    /// <summary>A machine without sound would fill the console at each try: the system's library explains every failure there.</summary>
    static void SilenceSystem()
    {
        try
        {
            if (OperatingSystem.IsLinux())
                _ = SetErrorHandler(&Ignore);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // without the library there is nothing to silence
        }
    }

    [DllImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    static extern int SetErrorHandler(delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void> handler);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)]), MethodImpl(MethodImplOptions.AggressiveOptimization)] // as in LuaEntry
    static void Ignore(byte* file, int line, byte* function, int error, byte* text) { }
}
