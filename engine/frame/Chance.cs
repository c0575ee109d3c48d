namespace Engine;

/// <summary>The engine's random numbers. With a seed every run draws the same ones; other generators take their seed from here.</summary>
public static class Chance
{
    static Random random = new();

    public static void Seed(int seed) => random = new Random(seed);

    /// <summary>A seed for a generator of its own.</summary>
    public static int NewSeed() => random.Next();

    /// <summary>Both ends are possible.</summary>
    public static float Range(float from, float to) => from + (to - from) * (random.Next(1 << 24) / (float)((1 << 24) - 1));

    /// <summary>Without the upper end; an empty range gives its lower end.</summary>
    public static int Range(int from, int to) => to <= from ? from : (int)random.NextInt64(from, to);

    public static Vector2 InDisc()
    {
        float angle = Range(0, MathF.Tau), radius = MathF.Sqrt(Range(0f, 1));
        return new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * radius;
    }

    public static Vector3 InSphere()
    {
        float y = Range(-1f, 1), angle = Range(0, MathF.Tau), side = MathF.Sqrt(1 - y * y);
        return new Vector3(MathF.Cos(angle) * side, y, MathF.Sin(angle) * side) * MathF.Cbrt(Range(0f, 1));
    }
}
