namespace Engine;

/// <summary>A colour of four floats from 0 to 1, as materials and scripts use it.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1)
{
    public static readonly Colour White = new(1, 1, 1), Black = new(0, 0, 0), Clear = new(0, 0, 0, 0);

    public Vector4 ToVector() => new(R, G, B, A);

    public static Colour From(Vector4 value) => new(value.X, value.Y, value.Z, value.W);

    public static Colour Blend(Colour from, Colour to, float part) =>
        From(Vector4.Lerp(from.ToVector(), to.ToVector(), Math.Clamp(part, 0, 1)));

    public static implicit operator Colour(Colour32 colour) => From(colour.ToVector());

    public static explicit operator Colour32(Colour colour) => Colour32.From(colour.ToVector());
}
