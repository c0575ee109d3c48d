using System.Buffers.Binary;

namespace Tests.Sound;

public class SoundTests : EngineTest
{
    /// <summary>A tone as a WAV file.</summary>
    public static byte[] Wav(float seconds, int channels = 1, int rate = 8000)
    {
        byte[] file = new byte[44 + (int)(seconds * rate) * channels * 2];
        "RIFF????WAVEfmt "u8.CopyTo(file);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(16), 16);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(20), 1);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(22), (short)channels);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(24), rate);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(34), 16);
        "data"u8.CopyTo(file.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(40), file.Length - 44);
        for (int i = 44; i < file.Length; i += 2)
            BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(i), (short)(8000 * Math.Sin(i * 0.17)));
        return file;
    }

    [Fact]
    public void A_clip_plays_as_long_as_it_is_by_the_clock()
    {
        var source = new SceneObject("music").Add<SoundSource>();
        source.Clip = WavReader.Read(Wav(0.5f, channels: 2));
        Assert.Equal(0.5f, source.Clip.Length);
        source.Play();
        Clock.Scale = 0;
        App.RunFrames(14);
        Assert.True(source.IsPlaying);
        App.RunFrames(2);
        Assert.False(source.IsPlaying);

        source.Loop = true;
        source.Play();
        App.RunFrames(100);
        Assert.True(source.IsPlaying);
        source.Clip = null;
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void A_sound_at_a_place_removes_itself()
    {
        var source = SoundSource.PlayAt(WavReader.Read(Wav(0.2f)), Vector3.One, 0.5f);
        App.RunFrames(3);
        Assert.True(source.IsAlive());
        App.RunFrames(5);
        Assert.False(source.Object.IsAlive());
    }

    [Fact]
    public void Broken_files_are_refused()
    {
        byte[] file = Wav(0.1f);
        Assert.Equal(0.05f, WavReader.Read(file.AsSpan(0, 44 + 800)).Length);
        Assert.Throws<InvalidDataException>(() => WavReader.Read(file.AsSpan(0, 20)));
        Assert.Throws<InvalidDataException>(() => WavReader.Read("not a sound"u8));
        file[22] = 0;
        Assert.Throws<InvalidDataException>(() => WavReader.Read(file));
    }
}
