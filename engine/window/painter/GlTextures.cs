using System.Diagnostics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine.Windowed;

using PixelFormat = Silk.NET.OpenGL.PixelFormat;

/// <summary>All textures on the graphics card, by number: those of the interface and those of models.</summary>
sealed unsafe class GlTextures
{
    readonly GL gl;
    readonly UploadBudget budget;
    readonly bool isSoftware;
    readonly List<GlTexture?> list = [null]; // 0 means none
    readonly Stack<int> free = [];
    int lookedAt;

    public GlTextures(GL gl, UploadBudget budget, bool isSoftware)
    {
        (this.gl, this.budget, this.isSoftware) = (gl, budget, isSoftware);
        White = this[Add(1, 1, smooth: false, repeats: true)];
        Upload(White, 0, 0, 1, 1, [Colour32.White]);
    }

    public GlTexture White { get; }

    public GlTexture this[int number] => list[number]!;

    public int Add(int width, int height, bool smooth, bool repeats)
    {
        uint name = gl.GenTexture();
        gl.ActiveTexture(GlPrograms.Work);
        gl.BindTexture(TextureTarget.Texture2D, name);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)width, (uint)height, 0,
            PixelFormat.Rgba, PixelType.UnsignedByte, null);
        SetSampling(smooth ? TextureMinFilter.Linear : TextureMinFilter.Nearest, smooth ? TextureMagFilter.Linear : TextureMagFilter.Nearest,
            repeats ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge);
        return Keep(new GlTexture(name, width, height));
    }

    /// <summary>Without pixels a texture holds whatever lay in the card's memory, often an older picture.</summary>
    public int AddClear(int width, int height, bool smooth, bool repeats)
    {
        int number = Add(width, height, smooth, repeats);
        Upload(this[number], 0, 0, width, height, new Colour32[width * height]);
        return number;
    }

    /// <summary>A texture to draw into, in place of one that had another size.</summary>
    public GlTexture Replace(GlTexture? old, int width, int height)
    {
        if (old != null)
            Remove(list.IndexOf(old));
        var texture = this[Add(width, height, smooth: true, repeats: false)];
        texture.Target = new GlTarget(gl, width, height, 1, texture);
        return texture;
    }

    public void Upload(GlTexture texture, int x, int y, int width, int height, ReadOnlySpan<Colour32> pixels)
    {
        gl.ActiveTexture(GlPrograms.Work);
        gl.BindTexture(TextureTarget.Texture2D, texture.Name);
        gl.TexSubImage2D(TextureTarget.Texture2D, 0, x, y, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
    }

    public void Remove(int number)
    {
        if (list[number] is not { } texture)
            return;
        texture.Target?.Dispose();
        texture.Sampled?.Dispose();
        gl.DeleteTexture(texture.Name);
        list[number] = null;
        free.Push(number);
    }

    /// <summary>Textures may outlive the window; the next one must not take them for its own.</summary>
    public void Dispose()
    {
        foreach (var kept in list)
        {
            if (kept?.Owner != null && kept.Owner.TryGetTarget(out var texture))
                texture.Handle = 0;
        }
    }

    /// <summary>Brings a texture's pixels to the card if they are new. Nothing when this frame has no time left for it.</summary>
    public GlTexture? Get(Texture? texture)
    {
        switch (texture)
        {
            case null or { IsDestroyed: true }:
                return White;
            case RenderTexture target:
                return GetTarget(target);
            case Texture2D picture:
                var known = picture.Handle == 0 ? null : list[picture.Handle];
                if (known != null && known.Version == picture.Version)
                    return known;
                if (budget.IsSpent)
                    return known;
                return Upload(picture, known);
            default:
                return White;
        }
    }

    GlTexture GetTarget(RenderTexture texture)
    {
        if (texture.Handle == 0)
        {
            texture.Handle = AddClear(texture.Width, texture.Height, texture.IsSmooth, texture.Repeats);
            this[texture.Handle].Owner = new WeakReference<Texture>(texture);
        }
        texture.Create();
        return this[texture.Handle];
    }

    GlTexture Upload(Texture2D picture, GlTexture? known)
    {
        budget.Begin();
        if (known != null && (known.Width != picture.Width || known.Height != picture.Height))
        {
            Remove(picture.Handle);
            known = null;
        }
        if (known == null)
        {
            RemoveForgotten();
            picture.Handle = Add(picture.Width, picture.Height, picture.IsSmooth, picture.Repeats);
            known = this[picture.Handle];
            known.Owner = new WeakReference<Texture>(picture);
        }
        Upload(known, 0, 0, picture.Width, picture.Height, picture.Pixels);
        if (picture.HasMipmaps && picture.IsSmooth)
        {
            // pictures painted side by side on one sheet would run into each other in the smallest levels
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 4);
            // blending between levels would take a processor a third of the whole frame
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)(isSoftware ? TextureMinFilter.LinearMipmapNearest : TextureMinFilter.LinearMipmapLinear));
            gl.GenerateMipmap(TextureTarget.Texture2D);
        }
        known.Version = picture.Version;
        budget.End();
        return known;
    }

    /// <summary>Pictures that nobody refers to any more, though nobody destroyed them. Each new one looks at a few old ones.</summary>
    void RemoveForgotten()
    {
        for (int i = 0; i < 4; i++)
        {
            lookedAt = (lookedAt + 1) % list.Count;
            if (list[lookedAt] is { Owner: { } owner } && !owner.TryGetTarget(out _))
                Remove(lookedAt);
        }
    }

    void SetSampling(TextureMinFilter min, TextureMagFilter mag, TextureWrapMode wrap)
    {
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)min);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)mag);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)wrap);
    }

    int Keep(GlTexture texture)
    {
        if (free.TryPop(out int number))
        {
            list[number] = texture;
            return number;
        }
        list.Add(texture);
        return list.Count - 1;
    }
}

/// <summary>What the graphics card keeps of a texture. One that is drawn into also has framebuffers.</summary>
sealed class GlTexture(uint name, int width, int height)
{
    public uint Name { get; } = name;
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>Of the pixels that were last uploaded.</summary>
    public int Version { get; set; }

    /// <summary>The picture it shows, unless somebody else looks after it.</summary>
    public WeakReference<Texture>? Owner { get; set; }

    public GlTarget? Target { get; set; }

    /// <summary>Where its picture is drawn with several points a pixel.</summary>
    public GlTarget? Sampled;
}

/// <summary>
/// The time that a frame has for bringing meshes and pictures to the graphics card: what is left over comes with the next
/// frames, and the game doesn't stall. With a fixed clock there is no limit, so that runs are equal.
/// </summary>
sealed class UploadBudget(bool unlimited)
{
    static readonly long Most = Stopwatch.Frequency * 6 / 1000;

    long spent, begun;
    bool isHidden;

    public bool IsSpent => !unlimited && !isHidden && spent > Most;

    public void BeginFrame(bool isHidden) => (this.isHidden, spent) = (isHidden, 0);

    public void Begin() => begun = Stopwatch.GetTimestamp();

    public void End() => spent += Stopwatch.GetTimestamp() - begun;
}
