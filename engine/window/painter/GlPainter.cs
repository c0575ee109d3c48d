using Engine.UI;
using Silk.NET.OpenGL;

namespace Engine.Windowed;

using PixelFormat = Silk.NET.OpenGL.PixelFormat;

/// <summary>Draws with OpenGL 3.3 into the window, in memory or on the screen.</summary>
sealed class GlPainter : IPainter
{
    const uint Window = 0;

    readonly GL gl;
    readonly SdlWindow window;
    readonly UploadBudget budget;
    readonly GlTextures textures;
    readonly GlMeshes meshes;
    readonly GlQuads quads;
    readonly GlScene scene;
    readonly GlProgram copy;
    readonly uint screenArray;
    GlTarget? smooth;

    public GlPainter(SdlWindow window)
    {
        this.window = window;
        gl = window.Gl;
        CardMaker = gl.GetStringS(StringName.Vendor) ?? "";
        CardName = gl.GetStringS(StringName.Renderer) ?? "";
        IsSoftware = CardName.Contains("llvmpipe", StringComparison.OrdinalIgnoreCase) || CardName.Contains("softpipe", StringComparison.OrdinalIgnoreCase);
        budget = new UploadBudget(unlimited: App.Options.Form == RunForm.Offscreen);
        textures = new GlTextures(gl, budget, IsSoftware);
        meshes = new GlMeshes(gl, budget);
        quads = new GlQuads(gl, textures);
        scene = new GlScene(gl, textures, meshes, IsSoftware);
        copy = new GlProgram(gl, "screen.vert", "copy.frag");
        screenArray = gl.GenVertexArray();
    }

    public bool Draws => true;
    public bool IsSoftware { get; }
    public string CardMaker { get; }
    public string CardName { get; }

    public void BeginFrame()
    {
        budget.BeginFrame();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Window);
        gl.ClearColor(0, 0, 0, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    public int AddTexture(int width, int height) => textures.Add(width, height, smooth: true, repeats: false);

    public void SetPixels(int texture, int x, int y, int width, int height, ReadOnlySpan<Colour32> pixels) =>
        textures.Upload(textures[texture], x, y, width, height, pixels);

    public void RemoveTexture(int texture) => textures.Remove(texture);

    public void Draw(ReadOnlySpan<Quad> all, ReadOnlySpan<QuadRun> runs, in Matrix4x4 toClip)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Window);
        gl.Viewport(0, 0, (uint)window.Width, (uint)window.Height);
        quads.Draw(all, runs, toClip, inScene: false);
    }

    void IPainter.Draw(ScenePicture picture)
    {
        int samples = Quality.AntiAliasing;
        // what stands in the interface is drawn over what is there, which a picture of its own would hide
        if (picture.Target != null || samples <= 1 || picture.Clip != null)
        {
            Draw(picture, picture.Target == null ? Window : TargetOf(picture.Target).Framebuffer);
            return;
        }
        if (smooth?.Fits(picture.Width, picture.Height, samples) != true)
        {
            smooth?.Dispose();
            smooth = new GlTarget(gl, picture.Width, picture.Height, samples, null);
        }
        Draw(picture, smooth.Framebuffer);
        smooth.CopyTo(Window);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Window);
    }

    void Draw(ScenePicture picture, uint framebuffer)
    {
        scene.Draw(picture, framebuffer);
        foreach (var panel in picture.Panels)
            quads.Draw(panel.Quads.Quads, panel.Quads.Runs, panel.ToClip, inScene: true);
    }

    public void Copy(Texture source, RenderTexture? target, Material? material)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target == null ? Window : TargetOf(target).Framebuffer);
        gl.Viewport(0, 0, (uint)(target?.Width ?? window.Width), (uint)(target?.Height ?? window.Height));
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.Disable(EnableCap.Blend);
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, (textures.Get(source) ?? textures.White).Name);
        copy.Use();
        copy.Set("uTexture", 0);
        gl.BindVertexArray(screenArray);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    public unsafe void ReadScreen(int x, int y, int width, int height, Span<Colour32> pixels)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Window);
        fixed (Colour32* target = pixels)
            gl.ReadPixels(x, y, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, target);
        for (int i = 0; i < pixels.Length; i++)
            pixels[i] = pixels[i] with { A = 255 };
    }

    public void Release(EngineObject asset)
    {
        switch (asset)
        {
            case Mesh mesh:
                meshes.Remove(mesh);
                break;
            case Texture { Handle: not 0 } texture:
                textures.Remove(texture.Handle);
                texture.Handle = 0;
                break;
        }
    }

    public void Dispose() { }

    GlTarget TargetOf(RenderTexture texture)
    {
        var kept = textures.Get(texture)!;
        return kept.Target ??= new GlTarget(gl, kept.Width, kept.Height, 1, kept);
    }
}
