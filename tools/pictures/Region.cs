namespace Tools;

/// <summary>A part of a texture, in fractions of its size.</summary>
readonly record struct Region(float Left, float Top, float Width, float Height)
{
    public Vector2 At(float u, float v) => new(Left + u * Width, Top + v * Height);
}
