using Engine.Windowed;
using SDL;
using Tests.Sound;

namespace Tests.Resources;

/// <summary>What the sound device gets, written to a file in its place.</summary>
public class HeardSoundTests : ResourceTest
{
    /// <summary>As the file is read after the device has written so much more of it.</summary>
    const int Stretch = 200_000;

    readonly string file = Path.GetTempFileName();

    public override void Dispose()
    {
        base.Dispose();
        SDL3.SDL_ResetHint(SDL3.SDL_HINT_AUDIO_DRIVER);
        File.Delete(file);
    }

    SoundManager Listen(string output)
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "disk");
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DISK_OUTPUT_FILE, output);
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DISK_TIMESCALE, "0.02");
        App.Form = App.Form with { Speaker = new SdlSpeaker() };
        Pack("BuildABs/Sound/calm", [], ("calm.wav", SoundTests.Wav(1)));
        Start();
        return AppFacade.Instance.GetManager<SoundManager>("SoundManager")!;
    }

    [Fact]
    public void Music_is_heard_while_it_is_switched_on()
    {
        var sounds = Listen(file);
        Assert.False(IsHeard());
        sounds.PlayBacksound("calm", true);
        Assert.True(IsHeardSoon());
        sounds.IsCanPlayBackSound = false;
        Assert.False(IsHeard());
        sounds.IsCanPlayBackSound = true;
        Assert.True(IsHeardSoon());
        sounds.ChangeBackSoundVolume(0);
        Assert.False(IsHeard());
    }

    [Fact]
    public void Music_that_began_without_a_device_is_heard_when_there_is_one()
    {
        var sounds = Listen("/dev/null/none");
        sounds.PlayBacksound("calm", true);
        App.RunFrames(30);
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DISK_OUTPUT_FILE, file);
        Assert.True(IsHeardSoon());
    }

    [Fact]
    public void Many_loud_sounds_together_stay_within_what_a_device_can_play()
    {
        float[] loud = [.. Enumerable.Range(0, 48_000).Select(i => 6 * MathF.Sin(i * 0.05f))], quiet = [.. loud.Select(sample => sample / 10)];
        float[] kept = [.. quiet];
        new Limiter().Apply(quiet, channels: 2, rate: 48_000);
        Assert.Equal(kept, quiet);
        var limiter = new Limiter();
        limiter.Apply(loud, channels: 2, rate: 48_000);
        Assert.InRange(loud.Max(), 0.9f, 1);
        float[] later = new float[96_000];
        limiter.Apply(later, channels: 2, rate: 48_000);
        limiter.Apply(quiet, channels: 2, rate: 48_000);
        Assert.Equal(kept, quiet);
    }

    /// <summary>On a busy machine the device may run ahead of the frames that feed it.</summary>
    bool IsHeardSoon() => SpinWait.SpinUntil(IsHeard, TimeSpan.FromSeconds(20));

    bool IsHeard()
    {
        // what was on its way to the device is left out
        long start = new FileInfo(file).Length + Stretch;
        Assert.True(SpinWait.SpinUntil(() => Grow() > start + Stretch, TimeSpan.FromSeconds(20)));
        using var written = File.Open(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        written.Position = start;
        byte[] bytes = new byte[Stretch];
        written.ReadExactly(bytes);
        return bytes.AsSpan().ContainsAnyExcept((byte)0);
    }

    long Grow()
    {
        App.RunFrames(1);
        return new FileInfo(file).Length;
    }
}
