using Silk.NET.OpenGL;

namespace Engine.Windowed;

/// <summary>Light that goes beyond the edges of things: outlines of highlighted objects, and the bloom of bright places.</summary>
sealed class GlGlow
{
    const int OutlineScale = 2, BloomScale = 4, BloomPasses = 4;

    readonly GL gl;
    readonly GlTextures textures;
    readonly GlModels models;
    readonly GlPrograms programs;
    readonly GlProgram blur, outline, copy;
    readonly uint screenArray;
    readonly GlTexture?[] outlineRooms = new GlTexture?[3], bloomRooms = new GlTexture?[3];

    public GlGlow(GL gl, GlTextures textures, GlModels models, GlPrograms programs)
    {
        (this.gl, this.textures, this.models, this.programs) = (gl, textures, models, programs);
        blur = new GlProgram(gl, "screen.vert", "blur.frag");
        outline = new GlProgram(gl, "screen.vert", "outline.frag");
        copy = new GlProgram(gl, "screen.vert", "copy.frag");
        screenArray = gl.GenVertexArray();
    }

    /// <summary>Adds its light to a finished picture.</summary>
    public void Draw(ScenePicture picture, uint framebuffer)
    {
        if (picture.Highlights.Count > 0)
            DrawOutline(picture, picture.Outline!, framebuffer);
        if (picture.Bloom is { } bloom)
            DrawBloom(picture, bloom, framebuffer);
    }

    void DrawOutline(ScenePicture picture, HighlightView view, uint framebuffer)
    {
        int width = Math.Max(1, picture.Width / OutlineScale), height = Math.Max(1, picture.Height / OutlineScale);
        var shape = Begin(outlineRooms, 0, width, height);
        programs.Forget();
        foreach (var batch in picture.Highlights)
            models.DrawFlat(batch, picture.View, 0, null);
        models.SetCulling(null);

        var glow = shape;
        for (int i = 0; i < Math.Clamp(view.Iterations, 1, 10); i++)
        {
            float spread = 1 + view.BlurMinSpread + i * view.BlurSpread;
            bool straight = view.BlurDirections == 1 || view.BlurDirections == 2 && i % 2 == 1;
            glow = Blur(glow, outlineRooms, 1 + i % 2, width, height, spread, straight, threshold: 0);
        }

        Finish(picture, framebuffer);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        Bind(1, shape);
        Bind(0, glow);
        outline.Use();
        outline.Set("uTexture", 0);
        outline.Set("uShape", 1);
        outline.Set("uIntensity", 4 + 10 * view.BlurIntensity);
        outline.Set("uFill", view.FillAlpha);
        Fill();
    }

    void DrawBloom(ScenePicture picture, Bloom bloom, uint framebuffer)
    {
        int width = Math.Max(1, picture.Width / BloomScale), height = Math.Max(1, picture.Height / BloomScale);
        var light = Begin(bloomRooms, 0, width, height);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, framebuffer);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, light.Target!.Framebuffer);
        gl.BlitFramebuffer(0, 0, picture.Width, picture.Height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);
        for (int i = 0; i < BloomPasses; i++)
            light = Blur(light, bloomRooms, 1 + i % 2, width, height, 1.3f + i * 1.2f, straight: i % 2 == 0, threshold: i == 0 ? bloom.Threshold : 0);

        Finish(picture, framebuffer);
        gl.BlendFunc(BlendingFactor.ConstantColor, BlendingFactor.One);
        gl.BlendColor(bloom.Intensity, bloom.Intensity, bloom.Intensity, 0);
        Bind(0, light);
        copy.Use();
        copy.Set("uTexture", 0);
        Fill();
    }

    /// <param name="spread">How far it goes, in pixels.</param>
    GlTexture Blur(GlTexture source, GlTexture?[] rooms, int room, int width, int height, float spread, bool straight, float threshold)
    {
        var target = Begin(rooms, room, width, height);
        Bind(0, source);
        blur.Use();
        blur.Set("uTexture", 0);
        var step = new Vector2(spread / width, spread / height);
        blur.Set("uStep", straight ? step with { Y = 0 } : step);
        blur.Set("uOtherStep", straight ? step with { X = 0 } : step with { Y = -step.Y });
        blur.Set("uThreshold", threshold);
        Fill();
        return target;
    }

    /// <summary>An empty picture to draw into.</summary>
    GlTexture Begin(GlTexture?[] rooms, int room, int width, int height)
    {
        var texture = rooms[room];
        if (texture?.Target!.Fits(width, height, 1) != true)
            rooms[room] = texture = textures.Replace(texture, width, height);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, texture.Target!.Framebuffer);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.Blend);
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        return texture;
    }

    void Finish(ScenePicture picture, uint framebuffer)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        gl.Viewport(0, 0, (uint)picture.Width, (uint)picture.Height);
        gl.Enable(EnableCap.Blend);
    }

    void Fill()
    {
        gl.BindVertexArray(screenArray);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        gl.Disable(EnableCap.Blend);
    }

    void Bind(int unit, GlTexture texture)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, texture.Name);
    }
}
