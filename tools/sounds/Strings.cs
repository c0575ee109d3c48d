/*
 * Sums three slightly detuned sawtooth waves from random phases, smooths them, and shapes them
 * with a slow rise and a release that starts at length.
 */
namespace Tools;

/// <summary>A soft bed of bowed strings that comes and goes slowly.</summary>
sealed class Strings : Instrument
{
    public override float Tail => 1.8f;

    public override void Sound(Span<float> samples, float pitch, float length, Random random)
    {
        float[] detuned = [0.9965f, 1, 1.004f];
        double[] phases = [random.NextDouble(), random.NextDouble(), random.NextDouble()];
        float smooth = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            float time = (float)i / Recording.Rate, sum = 0;
            for (int voice = 0; voice < phases.Length; voice++)
            {
                phases[voice] += pitch * detuned[voice] / Recording.Rate;
                float saw = (float)(phases[voice] % 1) * 2 - 1;
                sum += saw;
            }
            // A one-pole low-pass that opens as pitch rises; the cap at 1 keeps it from
            // overshooting.
            smooth += (sum / 3 - smooth) * Math.Min(1, pitch * 9 / Recording.Rate);
            // The release passes Ease 1 at length and 0 at length + Tail.
            float swell = Noise.Ease(time / 1.4f), end = time < length ? 1 : Noise.Ease(1 - (time - length) / Tail);
            samples[i] = smooth * swell * end;
        }
    }
}
