using Silk.NET.OpenGL;

namespace Engine.Windowed;

using PixelFormat = Silk.NET.OpenGL.PixelFormat;

/// <summary>How far the sun sees at each place.</summary>
sealed class GlShadowMap
{
    readonly GL gl;
    readonly uint texture, framebuffer;
    int size;

    public unsafe GlShadowMap(GL gl)
    {
        this.gl = gl;
        texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToBorder);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToBorder);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureBorderColor, [1f, 1, 1, 1]);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)TextureCompareMode.CompareRefToTexture);
        // programs may not see a texture without pixels, even if they don't read it
        float far = 1;
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent32f, 1, 1, 0, PixelFormat.DepthComponent, PixelType.Float, &far);
        framebuffer = gl.GenFramebuffer();
    }

    public void Bind(int unit)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, texture);
    }

    /// <summary>What is drawn from now on throws shadows, beside all that another map holds.</summary>
    public void Begin(GlShadowMap other)
    {
        Begin(other.size);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, other.framebuffer);
        gl.BlitFramebuffer(0, 0, size, size, 0, 0, size, size, ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
    }

    /// <summary>What is drawn from now on throws shadows.</summary>
    public unsafe void Begin(int newSize)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        if (newSize != size)
        {
            size = newSize;
            gl.ActiveTexture(GlPrograms.Work);
            gl.BindTexture(TextureTarget.Texture2D, texture);
            gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent32f, (uint)size, (uint)size, 0,
                PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, texture, 0);
            gl.DrawBuffer(DrawBufferMode.None);
            gl.ReadBuffer(ReadBufferMode.None);
        }
        gl.Viewport(0, 0, (uint)size, (uint)size);
        gl.Clear(ClearBufferMask.DepthBufferBit);
    }
}
