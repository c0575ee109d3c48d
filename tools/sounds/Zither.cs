/*
 * Fills a loop about one period long with noise, then circulates it, writing back a damped average
 * of neighbours so high overtones die first.
 */
namespace Tools;

/// <summary>A plucked string: a burst of noise that runs round and loses its edge on each round.</summary>
sealed class Zither : Instrument
{
    /// <summary>How bright the pluck is.</summary>
    public float Bright { get; set; } = 0.45f;

    public override float Tail => 2.6f;

    public override void Sound(Span<float> samples, float pitch, float length, Random random)
    {
        // The averaging adds half a sample of delay, hence 0.5: rate 44100 and pitch 441 give size
        // 99, rest 0.5.
        float period = Recording.Rate / pitch - 0.5f;
        int size = (int)period;
        float rest = period - size, damping = MathF.Pow(0.001f, 1 / (pitch * 3.2f));
        var loop = new float[size + 1];
        float last = 0;
        for (int i = 0; i <= size; i++)
            loop[i] = last += (random.NextSingle() * 2 - 1 - last) * Bright;
        float mean = loop.Average();
        for (int i = 0; i <= size; i++)
            loop[i] -= mean;
        int at = 0;
        float before = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            int next = at == size ? 0 : at + 1;
            // loop[at] is size + 1 samples old and loop[next] is size, so the blend is period
            // samples old.
            float value = float.Lerp(loop[next], loop[at], rest);
            samples[i] = value * 1.6f;
            loop[at] = damping * 0.5f * (value + before);
            (before, at) = (value, next);
        }
    }
}
