using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

namespace Engine.Windowed;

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
