using Silk.NET.OpenGL;

namespace Engine.Windowed;

/// <summary>
/// Something that a camera can draw into: a colour texture or buffer with its depth. With several samples a pixel it is drawn
/// beside and copied when it is finished.
/// </summary>
sealed class GlTarget : IDisposable
{
    readonly GL gl;
    readonly uint framebuffer, depth, colour;
    readonly int width, height;

    /// <param name="texture">Where the picture ends up; none for the window.</param>
    public GlTarget(GL gl, int width, int height, int samples, GlTexture? texture)
    {
        (this.gl, this.width, this.height, Samples) = (gl, width, height, samples);
        framebuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        depth = AddBuffer(InternalFormat.Depth24Stencil8, FramebufferAttachment.DepthStencilAttachment);
        if (samples <= 1 && texture != null)
        {
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0,
                TextureTarget.Texture2D, texture.Name, 0);
        }
        else
        {
            colour = AddBuffer(InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0);
        }
    }

    public int Samples { get; }
    public uint Framebuffer => framebuffer;

    public bool Fits(int otherWidth, int otherHeight, int samples) => (width, height, Samples) == (otherWidth, otherHeight, samples);

    public void CopyTo(uint other)
    {
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, framebuffer);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, other);
        gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    public void Dispose()
    {
        gl.DeleteFramebuffer(framebuffer);
        gl.DeleteRenderbuffer(depth);
        if (colour != 0)
            gl.DeleteRenderbuffer(colour);
    }

    uint AddBuffer(InternalFormat format, FramebufferAttachment attachment)
    {
        uint buffer = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)(Samples > 1 ? Samples : 0), format, (uint)width, (uint)height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, attachment, RenderbufferTarget.Renderbuffer, buffer);
        return buffer;
    }
}
