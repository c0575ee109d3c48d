namespace Tools;

/// <summary>A level place, high or low, with a ramp or a steep wall on each side.</summary>
sealed class Plateau : GroundShape
{
    const float Beside = 1.2f;

    public Vector2 From { get; set; }
    public Vector2 To { get; set; }
    public float Height { get; set; }

    /// <summary>How long the ramps are: towards lower x, higher x, lower z, higher z.</summary>
    public Vector4 Ramps { get; set; } = new(1.5f);

    public override IEnumerable<float> LinesX => Edges(From.X - Ramps.X, From.X, To.X, To.X + Ramps.Y);

    public override IEnumerable<float> LinesZ => Edges(From.Y - Ramps.Z, From.Y, To.Y, To.Y + Ramps.W);

    public override float Change(float height, float x, float z)
    {
        float part = MathF.Min(Inside(x, From.X, To.X, Ramps.X, Ramps.Y), Inside(z, From.Y, To.Y, Ramps.Z, Ramps.W));
        return float.Lerp(height, Height, part);
    }

    /// <summary>With a line beside each, which keeps the colour of a steep wall from spreading.</summary>
    static float[] Edges(float foot, float top, float end, float endFoot) =>
        [foot - Beside, foot, top, top + Beside, end - Beside, end, endFoot, endFoot + Beside];

    static float Inside(float at, float from, float to, float before, float after) =>
        Math.Clamp(at < from ? 1 - (from - at) / before : at > to ? 1 - (at - to) / after : 1, 0, 1);
}
