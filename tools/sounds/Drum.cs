namespace Tools;

/// <summary>A skin or a piece of wood that is struck: the pitch falls, with a short noise on top.</summary>
sealed class Drum : Instrument
{
    /// <summary>How fast it dies away.</summary>
    public float Fade { get; set; } = 6;

    /// <summary>How far the pitch falls from its start, as a part of it.</summary>
    public float Fall { get; set; } = 0.6f;

    public float Hiss { get; set; } = 0.25f;

    public override float Tail => 5 / Fade;

    public override void Sound(Span<float> samples, float pitch, float length, Random random)
    {
        double phase = 0;
        float hiss = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            float time = (float)i / Recording.Rate;
            phase += pitch * (1 + Fall * MathF.Exp(-time * 28)) / Recording.Rate;
            hiss += (random.NextSingle() * 2 - 1 - hiss) * 0.6f;
            samples[i] = MathF.Exp(-time * Fade) * MathF.Sin((float)(phase % 1) * MathF.Tau) + Hiss * hiss * MathF.Exp(-time * Fade * 7);
        }
    }
}
