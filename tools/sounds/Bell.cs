namespace Tools;

/// <summary>A small bell: partials that are no whole multiples, the high ones gone first.</summary>
sealed class Bell : Instrument
{
    static readonly (float Pitch, float Loud, float Fade)[] Partials =
        [(1, 0.5f, 1.1f), (2.76f, 0.26f, 1.9f), (5.4f, 0.14f, 3.2f), (8.93f, 0.06f, 5.5f)];

    public override float Tail => 3;

    public override void Sound(Span<float> samples, float pitch, float length, Random random)
    {
        foreach (var (multiple, loud, fade) in Partials.Where(partial => partial.Pitch * pitch < Recording.Rate / 2))
        {
            for (int i = 0; i < samples.Length; i++)
            {
                float time = (float)i / Recording.Rate;
                samples[i] += loud * MathF.Exp(-time * fade) * MathF.Sin(time * pitch * multiple * MathF.Tau);
            }
        }
    }
}
