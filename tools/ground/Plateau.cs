namespace Tools;

/// <summary>A level place, high or low, with a ramp or a steep wall on each side.</summary>
sealed class Plateau : GroundShape
{
    public Vector2 From { get; set; }
    public Vector2 To { get; set; }
    public float Height { get; set; }

    /// <summary>How long the ramps are: towards lower x, higher x, lower z, higher z.</summary>
    public Vector4 Ramps { get; set; } = new(1.5f);

    public override IEnumerable<float> LinesX => [From.X - Ramps.X, From.X, To.X, To.X + Ramps.Y];

    public override IEnumerable<float> LinesZ => [From.Y - Ramps.Z, From.Y, To.Y, To.Y + Ramps.W];

    public override float Change(float height, float x, float z)
    {
        float part = MathF.Min(Inside(x, From.X, To.X, Ramps.X, Ramps.Y), Inside(z, From.Y, To.Y, Ramps.Z, Ramps.W));
        return float.Lerp(height, Height, part);
    }

    static float Inside(float at, float from, float to, float before, float after) =>
        Math.Clamp(at < from ? 1 - (from - at) / before : at > to ? 1 - (at - to) / after : 1, 0, 1);
}
