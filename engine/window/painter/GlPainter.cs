using Engine.UI;
using Silk.NET.OpenGL;

namespace Engine.Windowed;

using PixelFormat = Silk.NET.OpenGL.PixelFormat;

/// <summary>Draws with OpenGL 3.3 into the window, in memory or on the screen.</summary>
sealed class GlPainter : IPainter
{
    const uint Window = 0;
    const int LayerSamples = 4;

    readonly GL gl;
    readonly SdlWindow window;
    readonly UploadBudget budget;
    readonly GlTextures textures;
    readonly GlMeshes meshes;
    readonly GlQuads quads;
    readonly GlScene scene;
    readonly GlScreenEffects effects;
    readonly GlGlow glow;
    readonly int mostSamples;
    GlTarget? sampled, layered;
    GlTexture? rough;

    public GlPainter(SdlWindow window)
    {
        this.window = window;
        gl = window.Gl;
        CardMaker = gl.GetStringS(StringName.Vendor) ?? "";
        CardName = gl.GetStringS(StringName.Renderer) ?? "";
        mostSamples = gl.GetInteger(GLEnum.MaxSamples);
        IsSoftware = CardName.Contains("llvmpipe", StringComparison.OrdinalIgnoreCase) || CardName.Contains("softpipe", StringComparison.OrdinalIgnoreCase);
        budget = new UploadBudget(unlimited: App.Options.IsRepeatable);
        textures = new GlTextures(gl, budget, IsSoftware);
        meshes = new GlMeshes(gl, budget, IsSoftware);
        quads = new GlQuads(gl, textures);
        var programs = new GlPrograms(gl, IsSoftware);
        var models = new GlModels(gl, textures, meshes, programs);
        scene = new GlScene(gl, meshes, models, programs);
        glow = new GlGlow(gl, textures, models, programs);
        effects = new GlScreenEffects(gl);
    }

    public bool Draws => true;
    public bool IsSoftware { get; }
    public string CardMaker { get; }
    public string CardName { get; }

    public void BeginFrame(bool isHidden)
    {
        budget.BeginFrame(isHidden);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Window);
        gl.ClearColor(0, 0, 0, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    public int AddTexture(int width, int height) => textures.AddClear(width, height, smooth: true, repeats: false);

    public void SetPixels(int texture, int x, int y, int width, int height, ReadOnlySpan<Colour32> pixels) =>
        textures.Upload(textures[texture], x, y, width, height, pixels);

    public void RemoveTexture(int texture) => textures.Remove(texture);

    public void Draw(ReadOnlySpan<Quad> all, ReadOnlySpan<QuadRun> runs, in Matrix4x4 toClip, Matrix4x4? toMask)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Window);
        gl.Viewport(0, 0, (uint)window.Width, (uint)window.Height);
        quads.Draw(all, runs, toClip, inScene: false, toMask);
    }

    void IPainter.Draw(ScenePicture picture)
    {
        uint finished = FramebufferOf(picture.Target);
        if (picture.Clip != null)
            DrawLayer(picture, finished);
        else if (Quality.AntiAliasing > 1)
            DrawSampled(picture, finished, Quality.AntiAliasing);
        else if (IsSoftware && Quality.Level > 0)
            DrawSmoothed(picture, finished);
        else
            Draw(picture, finished);
        glow.Draw(picture, finished);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Window);
    }

    public void Copy(Texture source, RenderTexture? target, Material? material)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, FramebufferOf(target));
        gl.Viewport(0, 0, (uint)(target?.Width ?? window.Width), (uint)(target?.Height ?? window.Height));
        effects.Draw(textures.Get(source) ?? textures.White, material);
    }

    public int NumberOf(RenderTexture texture)
    {
        textures.Get(texture);
        return texture.Handle;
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

    public void Dispose()
    {
        meshes.Dispose();
        textures.Dispose();
    }

    /// <summary>What stands in the interface lies over what is there. It is small, so its edges can always be smooth.</summary>
    void DrawLayer(ScenePicture picture, uint finished)
    {
        var (left, bottom, right, top) = picture.ClipPixels;
        if (left >= right || bottom >= top)
            return;
        var target = Sampled(ref layered, picture, LayerSamples);
        Draw(picture, target.Framebuffer);
        var layer = Rough(picture);
        target.CopyTo(layer.Target!.Framebuffer, left, bottom, right, top);

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, finished);
        gl.Viewport(0, 0, (uint)picture.Width, (uint)picture.Height);
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor(left, bottom, (uint)(right - left), (uint)(top - bottom));
        effects.Lay(layer);
        gl.Disable(EnableCap.ScissorTest);
    }

    /// <summary>Takes several points in each pixel.</summary>
    void DrawSampled(ScenePicture picture, uint finished, int samples)
    {
        // each texture keeps its own: two cameras would make a common one anew in every frame
        var drawn = picture.Target == null ? null : textures.Get(picture.Target);
        var target = Sampled(ref drawn == null ? ref sampled : ref drawn.Sampled, picture, Math.Min(samples, mostSamples));
        Draw(picture, target.Framebuffer);
        target.CopyTo(finished);
    }

    GlTarget Sampled(ref GlTarget? kept, ScenePicture picture, int samples)
    {
        if (kept?.Fits(picture.Width, picture.Height, samples) == true)
            return kept;
        kept?.Dispose();
        return kept = new GlTarget(gl, picture.Width, picture.Height, samples, null);
    }

    GlTexture Rough(ScenePicture picture) => rough?.Target!.Fits(picture.Width, picture.Height, 1) == true
        ? rough
        : rough = textures.Replace(rough, picture.Width, picture.Height);

    void DrawSmoothed(ScenePicture picture, uint finished)
    {
        var rough = Rough(picture);
        Draw(picture, rough.Target!.Framebuffer);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, finished);
        gl.Viewport(0, 0, (uint)picture.Width, (uint)picture.Height);
        effects.Smooth(rough);
    }

    void Draw(ScenePicture picture, uint framebuffer)
    {
        scene.Draw(picture, framebuffer);
        foreach (var panel in picture.Panels)
            quads.Draw(panel.Quads.Quads, panel.Quads.Runs, panel.ToClip, inScene: true);
    }

    uint FramebufferOf(RenderTexture? texture)
    {
        if (texture == null)
            return Window;
        var kept = textures.Get(texture)!;
        kept.Target ??= new GlTarget(gl, kept.Width, kept.Height, 1, kept);
        return kept.Target.Framebuffer;
    }
}
