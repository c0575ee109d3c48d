namespace Tools;

/// <summary>Rising land outside a place that stays as it is.</summary>
sealed class Hills : GroundShape
{
    const float Rim = 1.5f;

    public Vector2 From { get; set; }
    public Vector2 To { get; set; }

    /// <summary>How high it is <see cref="Reach"/> outside.</summary>
    public float Height { get; set; } = 20;

    public float Reach { get; set; } = 60;

    /// <summary>How far round the place it stays level.</summary>
    public float Level { get; set; } = 12;

    /// <summary>How far it lies below the place itself, so that no gap is seen where another ground begins.</summary>
    public float Under { get; set; }

    public override IEnumerable<float> LinesX => [From.X, From.X + Rim, To.X - Rim, To.X];

    public override IEnumerable<float> LinesZ => [From.Y, From.Y + Rim, To.Y - Rim, To.Y];

    public override float Change(float height, float x, float z)
    {
        float outside = new Vector2(MathF.Max(MathF.Max(From.X - x, x - To.X), 0), MathF.Max(MathF.Max(From.Y - z, z - To.Y), 0)).Length();
        if (x > From.X && x < To.X && z > From.Y && z < To.Y)
        {
            float depth = MathF.Min(MathF.Min(x - From.X, To.X - x), MathF.Min(z - From.Y, To.Y - z));
            return height - (depth <= Rim + 0.01f ? 0.05f * depth / Rim : Under);
        }
        float rise = MathF.Pow(MathF.Max(0, outside - Level) / Reach, 1.6f) * Height;
        return height + rise * (0.55f + 0.9f * Noise.Smooth(x * 0.035f + 90, z * 0.035f + 90, 200));
    }
}
