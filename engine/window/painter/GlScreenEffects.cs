using Silk.NET.OpenGL;

namespace Engine.Windowed;

/// <summary>Draws a whole picture into another, through the program of a material.</summary>
sealed class GlScreenEffects
{
    readonly GL gl;
    readonly GlProgram copy, blink, edges, smooth;
    readonly uint screenArray;

    public GlScreenEffects(GL gl)
    {
        this.gl = gl;
        copy = new GlProgram(gl, "screen.vert", "copy.frag");
        blink = new GlProgram(gl, "screen.vert", "blink.frag");
        edges = new GlProgram(gl, "screen.vert", "edges.frag");
        smooth = new GlProgram(gl, "screen.vert", "smooth.frag");
        screenArray = gl.GenVertexArray();
    }

    /// <summary>
    /// Draws a picture of the same size with softer edges. A processor leaves out nothing within a program, but what fails the
    /// test of depth costs it nothing: so one pass marks the edges there, and the next one works on them alone.
    /// </summary>
    public void Smooth(GlTexture source)
    {
        gl.ActiveTexture(TextureUnit.Texture1);
        gl.BindTexture(TextureTarget.Texture2D, source.Target!.Depth);
        edges.Use();
        edges.Set("uTexture", 0);
        edges.Set("uDepth", 1);
        Fill(source, test: DepthFunction.Always);
        smooth.Use();
        smooth.Set("uTexture", 0);
        gl.DepthMask(false);
        Fill(source, test: DepthFunction.Greater);
        gl.DepthMask(true);
        gl.DepthFunc(DepthFunction.Less);
    }

    /// <summary>Lays a picture with clear places over what is there.</summary>
    public void Lay(GlTexture source)
    {
        copy.Use();
        copy.Set("uTexture", 0);
        Fill(source, blends: true);
    }

    public void Draw(GlTexture source, Material? material)
    {
        var kind = material?.Shader?.Program ?? ShaderProgram.Copy;
        if (kind is ShaderProgram.Blink or ShaderProgram.BlinkCurved)
        {
            blink.Use();
            blink.Set("uTexture", 0);
            blink.Set("uTime", material!.GetNumber("_LocalTime"));
            blink.Set("uSmoothness", material.GetNumber("_Smoothness"));
            blink.Set("uCurvature", kind == ShaderProgram.BlinkCurved ? material.GetNumber("_Curvature") : 0);
        }
        else
        {
            copy.Use();
            copy.Set("uTexture", 0);
        }
        Fill(source);
    }

    /// <param name="test">Against what the depth holds; none draws over all.</param>
    void Fill(GlTexture source, bool blends = false, DepthFunction? test = null)
    {
        if (test == null)
            gl.Disable(EnableCap.DepthTest);
        else
            gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(test ?? DepthFunction.Less);
        gl.Disable(EnableCap.CullFace);
        if (blends)
        {
            gl.Enable(EnableCap.Blend);
            gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        }
        else
        {
            gl.Disable(EnableCap.Blend);
        }
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, source.Name);
        gl.BindVertexArray(screenArray);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }
}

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
