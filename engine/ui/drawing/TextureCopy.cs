namespace Engine.UI;

/// <summary>
/// Pictures of the interface are multiplied by their alpha and start with the top row, those of the engine are not and start
/// with the bottom one.
/// </summary>
static class TextureCopy
{
    public static PixelImage FromEngine(Texture2D texture)
    {
        var image = new PixelImage(texture.Width, texture.Height);
        for (int y = 0; y < image.Height; y++)
        {
            var row = texture.Pixels.Slice((image.Height - 1 - y) * image.Width, image.Width);
            for (int x = 0; x < row.Length; x++)
                image.Pixels[y * image.Width + x] = Multiply(row[x]);
        }
        return image;
    }

    public static Texture2D ToEngine(PixelImage image)
    {
        var texture = new Texture2D(image.Width, image.Height);
        for (int y = 0; y < image.Height; y++)
        {
            var row = texture.Pixels.Slice((image.Height - 1 - y) * image.Width, image.Width);
            for (int x = 0; x < row.Length; x++)
                row[x] = Divide(image.Pixels[y * image.Width + x]);
        }
        texture.Upload();
        return texture;
    }

    public static Colour32 Multiply(Colour32 colour) => colour.A == 255 ? colour : new Colour32(
        (byte)((colour.R * colour.A + 127) / 255), (byte)((colour.G * colour.A + 127) / 255), (byte)((colour.B * colour.A + 127) / 255), colour.A);

    static Colour32 Divide(Colour32 colour) => colour.A is 0 or 255 ? colour : new Colour32(
        (byte)Math.Min(255, colour.R * 255 / colour.A), (byte)Math.Min(255, colour.G * 255 / colour.A),
        (byte)Math.Min(255, colour.B * 255 / colour.A), colour.A);
}
