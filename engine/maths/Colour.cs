using System.Globalization;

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

/// <summary>A colour of four bytes, as pixels and the interface use it.</summary>
public readonly record struct Colour32(byte R, byte G, byte B, byte A = 255)
{
    public static readonly Colour32 White = new(255, 255, 255), Black = new(0, 0, 0);

    public Vector4 ToVector() => new Vector4(R, G, B, A) / 255;

    public static Colour32 From(Vector4 colour)
    {
        var bytes = Vector4.Clamp(colour, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        return new Colour32((byte)bytes.X, (byte)bytes.Y, (byte)bytes.Z, (byte)bytes.W);
    }

    public Colour32 Faded(float alpha) => this with { A = (byte)(A * Math.Clamp(alpha, 0, 1) + 0.5f) };

    public static Colour32 Blend(Colour32 from, Colour32 to, float part) =>
        from == to ? from : From(Vector4.Lerp(from.ToVector(), to.ToVector(), part));

    /// <summary>Reads #rrggbb and #rrggbbaa.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Colour32 colour)
    {
        colour = default;
        if (text.Length is not (7 or 9) || text[0] != '#'
            || !uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint number))
            return false;
        if (text.Length == 7)
            number = number << 8 | 255;
        colour = new Colour32((byte)(number >> 24), (byte)(number >> 16), (byte)(number >> 8), (byte)number);
        return true;
    }
}
