namespace Tools;

static class Colours
{
    public static Vector3 Rgb(uint hex) => new Vector3(hex >> 16 & 255, hex >> 8 & 255, hex & 255) / 255f;

    public static Vector4 Opaque(uint hex) => new(Rgb(hex), 1);

    public static Colour Hex(uint hex) => Colour.From(Opaque(hex));

    public static Vector4 Clear(uint hex) => new(Rgb(hex), 0);

    public static Vector4 Grey(float light, float alpha = 1) => new(light, light, light, alpha);

    /// <summary>For robes: a colour that does not change with the cloth's.</summary>
    public static Vector4 Fast(this Colour colour) => colour.ToVector() with { W = 0 };

    /// <summary>The same colour, darker (below 1) or lighter.</summary>
    public static Vector4 Light(this Vector4 colour, float factor) => new(colour.AsVector3() * factor, colour.W);
}
