using StbImageSharp;

namespace Engine.UI;

/// <summary>Pictures that were painted elsewhere. They are unpacked when they are first drawn.</summary>
static class PictureFile
{
    /// <summary>Nothing when the bytes are no picture.</summary>
    public static UITexture? Read(byte[] file) => ImageInfo.FromStream(new MemoryStream(file)) is { } info
        ? new UITexture(info.Width, info.Height, default, _ => Unpack(file, info.Width, info.Height))
        : null;

    static PixelImage Unpack(byte[] file, int width, int height)
    {
        var image = new PixelImage(width, height);
        try
        {
            var data = ImageResult.FromMemory(file, ColorComponents.RedGreenBlueAlpha).Data;
            for (int i = 0; i < image.Pixels.Length; i++)
                image.Pixels[i] = TextureCopy.Multiply(new Colour32(data[i * 4], data[i * 4 + 1], data[i * 4 + 2], data[i * 4 + 3]));
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            EngineLog.Error($"A picture of the interface is damaged: {error.Message}"); // it stays clear
        }
        return image;
    }
}
