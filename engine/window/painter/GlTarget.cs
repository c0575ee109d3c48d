using Silk.NET.OpenGL;

namespace Engine.Windowed;

/// <summary>
/// Something that a camera can draw into: a colour texture or buffer with its depth. With several samples a pixel it is drawn
/// beside and copied when it is finished.
/// </summary>
sealed class GlTarget : IDisposable
{
    readonly GL gl;
    readonly uint framebuffer, colour, depth;
    readonly int width, height;

    /// <param name="texture">Where the picture ends up; none for one that is copied.</param>
    public unsafe GlTarget(GL gl, int width, int height, int samples, GlTexture? texture)
    {
        (this.gl, this.width, this.height, Samples) = (gl, width, height, samples);
        framebuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        if (texture == null)
        {
            colour = AddBuffer(InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0);
            depth = AddBuffer(InternalFormat.DepthComponent24, FramebufferAttachment.DepthAttachment);
            return;
        }
        Depth = gl.GenTexture();
        gl.ActiveTexture(GlPrograms.Work);
        gl.BindTexture(TextureTarget.Texture2D, Depth);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent32f, (uint)width, (uint)height, 0,
            Silk.NET.OpenGL.PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Nearest);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Nearest);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture.Name, 0);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, Depth, 0);
    }

    /// <summary>The depth of a picture in a texture, for whoever needs to know where edges are.</summary>
    public uint Depth { get; }

    public int Samples { get; }
    public uint Framebuffer => framebuffer;

    public bool Fits(int otherWidth, int otherHeight, int samples) => (width, height, Samples) == (otherWidth, otherHeight, samples);

    public void CopyTo(uint other) => CopyTo(other, 0, 0, width, height);

    /// <summary>A part of it, counted from the bottom left.</summary>
    public void CopyTo(uint other, int left, int bottom, int right, int top)
    {
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, framebuffer);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, other);
        gl.BlitFramebuffer(left, bottom, right, top, left, bottom, right, top, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    public void Dispose()
    {
        gl.DeleteFramebuffer(framebuffer);
        if (Depth != 0)
        {
            gl.DeleteTexture(Depth);
            return;
        }
        gl.DeleteRenderbuffer(depth);
        gl.DeleteRenderbuffer(colour);
    }

    uint AddBuffer(InternalFormat format, FramebufferAttachment attachment)
    {
        uint buffer = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)Samples, format, (uint)width, (uint)height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, attachment, RenderbufferTarget.Renderbuffer, buffer);
        return buffer;
    }
}
