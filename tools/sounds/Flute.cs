namespace Tools;

/// <summary>A bamboo flute: a soft tone with breath, which begins to sway when it is held.</summary>
sealed class Flute : Instrument
{
    public float Breath { get; set; } = 0.05f;

    public override float Tail => 0.35f;

    public override void Sound(Span<float> samples, float pitch, float length, Random random)
    {
        double phase = 0;
        float air = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            float time = (float)i / Recording.Rate;
            float held = Math.Clamp((time - 0.3f) * 2, 0, 1);
            // it starts a little low and slides up
            float bend = 1 - 0.018f * MathF.Exp(-time * 22) + 0.0055f * held * MathF.Sin(time * MathF.Tau * 4.6f);
            phase += pitch * bend / Recording.Rate;
            float turn = (float)(phase % 1) * MathF.Tau;
            float tone = MathF.Sin(turn) + 0.22f * MathF.Sin(turn * 2) + 0.12f * MathF.Sin(turn * 3) + 0.03f * MathF.Sin(turn * 5);
            air += (random.NextSingle() * 2 - 1 - air) * 0.35f;
            float swell = Math.Clamp(time / 0.09f, 0, 1) * (0.82f + 0.18f * held);
            float end = time < length ? 1 : MathF.Exp((length - time) * 14);
            samples[i] = (tone * 0.62f + air * Breath * (1 + 3 * MathF.Exp(-time * 18))) * swell * end;
        }
    }
}
