using Tools;

namespace Tests.Tools;

public class SoundTests
{
    [Theory]
    [InlineData("1 5 1' 0", "0:1:1 1:1:1.498 2:1:2", 4)]
    [InlineData("6, - | 2 (3 1)", "0:2:0.841 2:1:1.122 3:0.5:1.26 3.5:0.5:1", 4)]
    public void Notes_in_numbers_have_place_length_and_pitch(string text, string expected, float steps)
    {
        var mistakes = new List<SourceMistake>();
        var (notes, length) = Phrase.Read(text, 1, new SourceValues("a.sound", mistakes));
        Assert.Equal(expected, string.Join(' ', notes.Select(note => FormattableString.Invariant($"{note.Start:0.#}:{note.Length:0.#}:{note.Pitch:0.###}"))));
        Assert.Equal(steps, length);
        Assert.Empty(mistakes);
    }

    [Theory]
    [InlineData("zither", 293.7f)]
    [InlineData("flute", 440)]
    [InlineData("strings", 146.8f)]
    public void Instruments_play_the_pitch_they_are_given(string instrument, float pitch)
    {
        var clip = Play($"sound beat=1 key={pitch} room=0\n  phrase a \"1\"\n  {instrument} play=a");
        // the sound repeats best after one period
        float[] left = [.. clip.Samples.Where((_, i) => i % 2 == 0).Skip(clip.Rate / 5).Take(clip.Rate / 2).Select(sample => (float)sample)];
        int period = Enumerable.Range((int)(clip.Rate / pitch * 0.7f), (int)(clip.Rate / pitch * 0.6f))
            .MaxBy(shift => Enumerable.Range(0, left.Length / 2).Sum(i => left[i] * left[i + shift]));
        Assert.Equal(clip.Rate / pitch, period, 1.5f);
    }

    [Fact]
    public void Music_ends_where_it_began_and_a_sound_rings_out()
    {
        const string piece = " beat=0.5 key=300 room=0.2 peak=0.7\n  phrase a \"1 3 5 1'\"\n  zither play=\"a a\"";
        var (music, sound) = (Play("music" + piece), Play("sound" + piece));
        Assert.Equal(4, music.Length, 0.01f);
        Assert.True(sound.Length > 6);
        Assert.Equal(0.7f, music.Samples.Max(sample => Math.Abs((int)sample)) / 32767f, 0.01f);
        // the last notes are still heard at the beginning
        Assert.True(music.Samples.Take(60).Max(sample => Math.Abs((int)sample)) > 100);
        Assert.Equal(Play("music" + piece).Samples, music.Samples);
    }

    static SoundClip Play(string text)
    {
        var mistakes = new List<SourceMistake>();
        byte[] wav = SoundFiles.Make(text, new ContentValues("a.sound", mistakes))!;
        Assert.Empty(mistakes);
        return WavReader.Read(wav);
    }
}
