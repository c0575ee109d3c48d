namespace Tools;

/// <summary>Plays a ".sound" file into a WAV file.</summary>
static class SoundFiles
{
    public static byte[]? Make(string text, ContentValues values)
    {
        var roots = SourceText.Read(text, values);
        if (roots.Count != 1 || Described<SoundPiece>.Read(roots[0], values) is not { } piece)
            return null;
        var phrases = new Dictionary<string, (List<(float Start, float Length, float Pitch)> Notes, float Steps)>();
        var notes = new List<(Instrument Voice, float Start, float Length, float Pitch)>();
        var ends = new List<(int Line, float End)>();
        foreach (var line in roots[0].Children)
        {
            if (line is { Kind: "phrase", Plain.Count: 2 })
                phrases[line.Plain[0].Value] = Phrase.Read(line.Plain[1].Value, line.Line, values);
            else if (Described<Instrument>.Read(line, values) is { } voice)
                ends.Add((line.Line, Arrange(voice, line.Line)));
        }
        float end = ends.Select(voice => voice.End).DefaultIfEmpty().Max();
        foreach (var (line, early) in ends.Where(voice => piece.Loops && voice.End < end - 0.01f))
            values.Report(line, $"this voice ends after {early / piece.Beat:0.#} beats, the piece has {end / piece.Beat:0.#}");
        if (!piece.Loops)
            end += notes.Select(note => note.Voice.Tail).DefaultIfEmpty().Max();
        var recording = new Recording(Math.Max(end, 0.05f), piece.Loops);
        // mixed in order, since sums of floats depend on it
        foreach (var (voice, start, samples) in notes.AsParallel().AsOrdered().Select(Sound))
            recording.Mix(samples, start, voice.Volume, voice.Pan);
        recording.AddRoom(piece.Room);
        return recording.ToWav(piece.Peak);

        float Arrange(Instrument voice, int line)
        {
            float at = 0, step = voice.Step * piece.Beat;
            foreach (string name in voice.Play.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                if (name.StartsWith("0:", StringComparison.Ordinal) && int.TryParse(name[2..], out int rests))
                {
                    at += rests * step;
                    continue;
                }
                if (!phrases.TryGetValue(name, out var phrase))
                {
                    values.Report(line, $"there is no phrase \"{name}\" above");
                    continue;
                }
                foreach (var (start, length, pitch) in phrase.Notes)
                    notes.Add((voice, at + start * step, length * step, pitch * piece.Key * MathF.Pow(2, voice.Octave)));
                at += phrase.Steps * step;
            }
            return at;
        }
    }

    static (Instrument Voice, float Start, float[] Samples) Sound((Instrument Voice, float Start, float Length, float Pitch) note, int number)
    {
        var (voice, start, length, pitch) = note;
        var random = new Random(number * 7919 + 1);
        var samples = new float[(int)((length + voice.Tail) * Recording.Rate)];
        voice.Sound(samples, pitch, length, random);
        // nobody plays like a clock, nor each note as loud as the last
        float strength = 0.82f + 0.18f * random.NextSingle();
        for (int i = 0; i < samples.Length; i++)
            samples[i] *= strength * Math.Min(1, Math.Min(i / 70f, (samples.Length - i) / 600f));
        return (voice, Math.Max(0, start + (random.NextSingle() - 0.5f) * 0.016f), samples);
    }
}
