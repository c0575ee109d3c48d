using Engine.Lua;
using StbImageSharp;

namespace Engine;

/// <summary>A picture whose pixels can be read and set, row 0 at the bottom. Changes are seen after <see cref="Upload"/>.</summary>
[LuaBound]
public sealed class Texture2D : Texture
{
    const int MostPixels = 1 << 26;

    Colour32[] pixels;
    int width, height;
    HoleMap? holes;

    public Texture2D(int width, int height, PixelFormat format = PixelFormat.Rgba, bool mipmaps = false)
    {
        if (width < 1 || height < 1 || (long)width * height > 1 << 28)
            throw new ArgumentException($"A texture cannot have {width} × {height} pixels.");
        (this.width, this.height, Format, HasMipmaps) = (width, height, format, mipmaps);
        pixels = new Colour32[width * height];
        pixels.AsSpan().Fill(Colour32.White);
    }

    public override int Width => width;
    public override int Height => height;
    public PixelFormat Format { get; }
    public bool HasMipmaps { get; }

    [LuaHidden]
    public Span<Colour32> Pixels => pixels;

    internal HoleMap Holes => holes ??= new HoleMap(width, height, pixels);

    /// <summary>A new texture from a PNG or JPEG file, for models and materials.</summary>
    public static Texture2D Read(string name, byte[] file)
    {
        var texture = new Texture2D(1, 1, PixelFormat.Rgba, mipmaps: true) { Name = name };
        return texture.Load(file) ? texture : throw new InvalidDataException($"The picture \"{name}\" is neither PNG nor JPEG, or it is damaged.");
    }

    /// <summary>Takes over the picture and the size of a PNG or JPEG file. Bad bytes change nothing.</summary>
    public bool Load(byte[] file)
    {
        if (Decode(file) is not { } image)
            return false;
        TakeOver(image);
        return true;
    }

    /// <summary>The same for a picture from outside, on another thread. The result is this texture, or there is an error text.</summary>
    public Operation LoadAsync(byte[] file)
    {
        var operation = new Operation();
        App.Form.Workers.Run(() =>
        {
            if (Decode(file) is { } image)
                operation.FinishWith(() =>
                {
                    TakeOver(image);
                    return this;
                });
            else
                operation.Fail("it is neither PNG nor JPEG, it is damaged or too large");
        });
        return operation;
    }

    static ImageResult? Decode(byte[] file)
    {
        try
        {
            // a small file may claim any size
            return ImageInfo.FromStream(new Bounded(file)) is { } info && (long)info.Width * info.Height <= MostPixels
                ? ImageResult.FromStream(new Bounded(file), ColorComponents.RedGreenBlueAlpha) : null;
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            return null; // the decoder tells damage in many ways, none of them by a type of its own
        }
    }

    void TakeOver(ImageResult image)
    {
        (width, height) = (image.Width, image.Height);
        pixels = new Colour32[width * height];
        var rows = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, Colour32>(image.Data);
        for (int y = 0; y < height; y++)
            rows.Slice(y * width, width).CopyTo(pixels.AsSpan((height - 1 - y) * width, width));
        Upload();
    }

    /// <summary>Outside the picture the nearest pixel counts.</summary>
    public Colour GetPixel(int x, int y) => pixels[Math.Clamp(y, 0, height - 1) * width + Math.Clamp(x, 0, width - 1)];

    /// <summary>Outside the picture nothing happens.</summary>
    public void SetPixel(int x, int y, Colour colour)
    {
        if (x >= 0 && y >= 0 && x < width && y < height)
            pixels[y * width + x] = (Colour32)colour;
    }

    /// <summary>Shows the changed pixels from the next picture on.</summary>
    public void Upload()
    {
        Version++;
        holes = null;
    }

    /// <summary>
    /// Copies a part of the finished picture on the screen, counted from the bottom left, to a place in this texture. Only
    /// at the end of a frame, before the picture is shown, is it whole.
    /// </summary>
    [LuaHidden]
    public void ReadScreen(Rect area, int x, int y)
    {
        int left = (int)area.X, bottom = (int)area.Y, columns = (int)area.Width, rows = (int)area.Height;
        if (columns < 1 || rows < 1)
            return;
        var read = new Colour32[columns * rows];
        Draw.Painter?.ReadScreen(left, bottom, columns, rows, read);
        int fits = Math.Min(columns, width - x);
        for (int row = 0; row < rows && y + row < height && fits > 0; row++)
            read.AsSpan(row * columns, fits).CopyTo(pixels.AsSpan((y + row) * width + x, fits));
        Upload();
    }

    public byte[] ToPng() => Png.Write(width, height, pixels, Format != PixelFormat.Rgb);
}

/// <summary>The decoder looks for the end by an exact position and never finds it once it has skipped past it.</summary>
sealed class Bounded(byte[] bytes) : MemoryStream(bytes, writable: false)
{
    public override long Position { get => base.Position; set => base.Position = Math.Min(value, Length); }

    public override long Seek(long offset, SeekOrigin from)
    {
        base.Seek(offset, from);
        return base.Position = Math.Min(base.Position, Length);
    }
}
