using Engine.Lua;
using StbImageSharp;

namespace Engine;

/// <summary>A picture that materials, image effects and the interface can show.</summary>
[LuaBound]
public abstract class Texture : EngineObject
{
    /// <summary>In pixels.</summary>
    public abstract int Width { get; }
    /// <summary>In pixels.</summary>
    public abstract int Height { get; }

    /// <summary>Repeats beyond its edges; otherwise the edge goes on.</summary>
    public bool Repeats { get; set; } = true;

    /// <summary>Blends between pixels; otherwise they stay squares.</summary>
    public bool IsSmooth { get; set; } = true;

    /// <summary>What the painter made of it: 0 until it has been drawn.</summary>
    internal int Handle { get; set; }

    /// <summary>Another number after each change of the pixels.</summary>
    internal int Version { get; private protected set; } = 1;

    protected override void Destroy()
    {
        base.Destroy();
        Draw.Painter?.Release(this);
    }
}

/// <summary>A picture whose pixels can be read and set, row 0 at the bottom. Changes are seen after <see cref="Upload"/>.</summary>
[LuaBound]
public sealed class Texture2D : Texture
{
    const int MostPixels = 1 << 26;

    Colour32[] pixels;
    int width, height;
    HoleMap? holes;

    /// <summary>White at first.</summary>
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

    /// <summary>Loads a picture from outside on another thread. The result is this texture, or there is an error text.</summary>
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

    /// <summary>The content of a PNG file.</summary>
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

/// <summary>A picture that cameras and image effects draw into.</summary>
[LuaBound]
public sealed class RenderTexture : Texture
{
    public RenderTexture(int width, int height, int samples = 1)
    {
        (Width, Height, Samples) = (Math.Max(1, width), Math.Max(1, height), Math.Max(1, samples));
        Repeats = false;
    }

    public override int Width { get; }
    public override int Height { get; }

    /// <summary>More than 1 gives smooth edges.</summary>
    public int Samples { get; }

    public bool IsCreated { get; private set; }

    /// <summary>Takes the memory now; otherwise the first picture does.</summary>
    public bool Create()
    {
        IsCreated = !IsDestroyed;
        return IsCreated;
    }

    /// <summary>Gives the memory back; the texture can be used again.</summary>
    public void Release()
    {
        IsCreated = false;
        Draw.Painter?.Release(this);
    }
}

/// <summary>What a pixel keeps. In memory every texture has four bytes a pixel; formats without alpha read it as full.</summary>
[LuaBound]
public enum PixelFormat { Rgba, Rgb, Alpha }

/// <summary>
/// Where a texture has clear places, as a rough grid. Leaves and walls may be painted on one sheet, and leaving out clear
/// pixels costs much, so it is done only for models that show some.
/// </summary>
sealed class HoleMap
{
    const int Size = 64, ClearBelow = 100;

    readonly bool[] cells = new bool[Size * Size];

    public HoleMap(int width, int height, ReadOnlySpan<Colour32> pixels)
    {
        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                if (pixels[y * width + x].A >= ClearBelow)
                    continue;
                cells[y * Size / height * Size + x * Size / width] = true;
                IsEmpty = false;
            }
        }
    }

    public bool IsEmpty { get; } = true;

    /// <summary>Whether any triangle of a part shows a clear place.</summary>
    public bool IsSeenBy(Mesh mesh, MeshPart part)
    {
        if (IsEmpty)
            return false;
        var vertices = mesh.Vertices;
        var indices = mesh.Indices.Slice(part.FirstIndex, part.IndexCount);
        for (int i = 0; i + 2 < indices.Length; i += 3)
        {
            Vector2 a = vertices[indices[i]].Uv, b = vertices[indices[i + 1]].Uv, c = vertices[indices[i + 2]].Uv;
            if (Meets(Vector2.Min(a, Vector2.Min(b, c)), Vector2.Max(a, Vector2.Max(b, c))))
                return true;
        }
        return false;
    }

    bool Meets(Vector2 from, Vector2 to)
    {
        // a triangle that ends where a clear place begins doesn't show it
        int left = Cell(from.X + 0.01f), bottom = Cell(from.Y + 0.01f);
        int right = Math.Min(Cell(to.X - 0.01f), left + Size - 1), top = Math.Min(Cell(to.Y - 0.01f), bottom + Size - 1);
        for (int y = bottom; y <= top; y++)
        {
            for (int x = left; x <= right; x++)
            {
                if (cells[(y & Size - 1) * Size + (x & Size - 1)])
                    return true;
            }
        }
        return false;
    }

    static int Cell(float place) => (int)MathF.Floor(place * Size);
}
