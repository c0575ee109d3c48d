using Silk.NET.OpenGL;

namespace Engine.Windowed;

using PixelFormat = Silk.NET.OpenGL.PixelFormat;

/// <summary>
/// The depth of the scene as the sun sees it: one map for what stands still, and one where that is copied and what moves is
/// added in each frame.
/// </summary>
sealed class GlShadows(GL gl)
{
    readonly uint[] textures = new uint[2], framebuffers = new uint[2];
    int size;

    public uint Map { get; private set; }

    public void Begin(int newSize)
    {
        if (newSize == size)
            return;
        size = newSize;
        for (int i = 0; i < 2; i++)
        {
            if (textures[i] != 0)
            {
                gl.DeleteTexture(textures[i]);
                gl.DeleteFramebuffer(framebuffers[i]);
            }
            Make(i);
        }
    }

    public void BeginStill()
    {
        Bind(0);
        gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    public void BeginMoving(bool any)
    {
        Map = textures[any ? 1 : 0];
        if (!any)
            return;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, framebuffers[0]);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, framebuffers[1]);
        gl.BlitFramebuffer(0, 0, size, size, 0, 0, size, size, ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
        Bind(1);
    }

    void Bind(int number)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffers[number]);
        gl.Viewport(0, 0, (uint)size, (uint)size);
    }

    unsafe void Make(int number)
    {
        uint texture = textures[number] = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)size, (uint)size, 0,
            PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)TextureCompareMode.CompareRefToTexture);
        uint framebuffer = framebuffers[number] = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, texture, 0);
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
    }
}
