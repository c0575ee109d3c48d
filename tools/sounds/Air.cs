namespace Tools;

/// <summary>Air that a blade or a spell cuts through: noise round a pitch that swells, rises and falls again.</summary>
sealed class Air : Instrument
{
    /// <summary>How narrow the noise is: low values hiss, high ones whistle.</summary>
    public float Narrow { get; set; } = 3;

    /// <summary>How far the pitch rises in the middle, as a part of it.</summary>
    public float Rise { get; set; } = 1;

    public override float Tail => 0.08f;

    public override void Sound(Span<float> samples, float pitch, float length, Random random)
    {
        float low = 0, band = 0, whole = length + Tail;
        for (int i = 0; i < samples.Length; i++)
        {
            float part = i / (whole * Recording.Rate), swell = MathF.Sin(MathF.PI * MathF.Sqrt(Math.Min(part, 1)));
            float tuned = 2 * MathF.Sin(MathF.PI * MathF.Min(pitch * (1 + Rise * swell) / Recording.Rate, 0.16f));
            low += tuned * band;
            band += tuned * (random.NextSingle() * 2 - 1 - low - band / Narrow);
            samples[i] = band * swell * swell * 0.5f;
        }
    }
}
