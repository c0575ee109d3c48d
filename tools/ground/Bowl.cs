namespace Tools;

/// <summary>A round hollow for water.</summary>
sealed class Bowl : GroundShape
{
    public Vector2 Middle { get; set; }
    public Vector2 Radii { get; set; } = new(10, 10);
    public float Depth { get; set; } = 2;

    public override float Change(float height, float x, float z)
    {
        var away = (new Vector2(x, z) - Middle) / Radii;
        float wobble = 0.12f * (Noise.Smooth(x * 0.12f + 50, z * 0.12f + 50, 100) - 0.5f);
        return height - Depth * Noise.Ease((1 - away.Length() + wobble) * 3);
    }
}
