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

/// <summary>
/// Keeps what many sounds add up to within what a device can play: loud moments are turned down as a whole, and the sound
/// comes back over some tenths of a second. Cut off at the top instead, they would crack.
/// </summary>
sealed class Limiter
{
    const float Ceiling = 0.95f, Recovery = 0.3f;

    /// <summary>Of the one device that is open. It is used on the device's own thread.</summary>
    static Limiter current = new();

    float peak;

    [MethodImpl(MethodImplOptions.NoInlining)] // as in LuaEntry
    public void Apply(Span<float> samples, int channels, int rate)
    {
        float fall = MathF.Exp(-1 / (Recovery * rate));
        for (int at = 0; at + channels <= samples.Length; at += channels)
        {
            var frame = samples.Slice(at, channels);
            peak *= fall;
            foreach (float sample in frame)
                peak = MathF.Max(peak, MathF.Abs(sample));
            if (peak <= Ceiling)
                continue;
            foreach (ref float sample in frame)
                sample *= Ceiling / peak;
        }
    }

    public static unsafe void Watch(SDL_AudioDeviceID device)
    {
        current = new Limiter();
        SDL3.SDL_SetAudioPostmixCallback(device, &OnMixed, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)]), MethodImpl(MethodImplOptions.AggressiveOptimization)] // as in LuaEntry
    static unsafe void OnMixed(nint data, SDL_AudioSpec* form, float* samples, int length) =>
        current.Apply(new Span<float>(samples, length / sizeof(float)), form->channels, form->freq);
}
