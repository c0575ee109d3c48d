using Silk.NET.OpenGL;

namespace Engine.Windowed;

using PixelFormat = Silk.NET.OpenGL.PixelFormat;

/// <summary>Draws what a camera sees: shadows, solid things, figures with their ink lines, sky, clear things.</summary>
sealed class GlScene
{
    static readonly Vector4 InkColour = new(0.16f, 0.11f, 0.13f, 1), BehindColour = new(0.35f, 0.55f, 0.9f, 1);

    /// <summary>Pixels in width and height; smaller parts behind the interface are not worth leaving out.</summary>
    const int LeastCovered = 100;

    readonly GL gl;
    readonly GlMeshes meshes;
    readonly GlPrograms programs;
    readonly GlModels models;
    readonly GlSprites sprites;
    readonly GlShadowMap stillShadows, allShadows;
    readonly GlProgram sky;
    readonly uint screenArray, joints;
    int jointLines;

    public GlScene(GL gl, GlMeshes meshes, GlModels models, GlPrograms programs)
    {
        (this.gl, this.meshes, this.models, this.programs) = (gl, meshes, models, programs);
        sprites = new GlSprites(gl);
        (stillShadows, allShadows) = (new GlShadowMap(gl), new GlShadowMap(gl));
        sky = new GlProgram(gl, "sky.vert", "sky.frag");
        screenArray = gl.GenVertexArray();
        joints = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, joints);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Nearest);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Nearest);
    }

    /// <param name="framebuffer">Where the picture goes.</param>
    public void Draw(ScenePicture picture, uint framebuffer)
    {
        meshes.SetInstances(picture.Instances);
        sprites.Set(picture.Sprites);
        SetJoints(picture.Joints);
        gl.Enable(EnableCap.DepthTest);
        gl.DepthMask(true);
        gl.Disable(EnableCap.Blend);
        if (picture.SunView != null)
            DrawShadows(picture);

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        gl.Viewport(0, 0, (uint)picture.Width, (uint)picture.Height);
        if (picture.Clip != null)
        {
            var (left, bottom, right, top) = picture.ClipPixels;
            gl.Enable(EnableCap.ScissorTest);
            gl.Scissor(left, bottom, (uint)(right - left), (uint)(top - bottom));
        }
        Clear(picture);
        programs.Forget();
        foreach (var batch in picture.Solids)
        {
            if (HowSeenBehind(batch) == 0)
                models.Draw(picture, batch);
        }
        DrawSeenBehind(picture);
        // the figures again, a little thicker and only their far sides: what looks out is the line
        foreach (var batch in picture.Solids)
        {
            if (picture.Ink > 0 && batch.IsSkinned)
                models.DrawFlat(batch, picture.View, picture.Ink, InkColour, TriangleFace.Front);
        }
        if (picture.Clear == ClearMode.Sky)
            DrawSky(picture);
        if (picture.Clears.Count > 0)
            DrawClears(picture);
        gl.Disable(EnableCap.CullFace);
        gl.Disable(EnableCap.ScissorTest);
    }

    /// <summary>Some things shine through whatever hides them. They come after all others, or they would shine through themselves.</summary>
    void DrawSeenBehind(ScenePicture picture)
    {
        foreach (var batch in picture.Solids)
        {
            if (HowSeenBehind(batch) is not (> 0 and var alpha))
                continue;
            gl.DepthFunc(DepthFunction.Greater);
            gl.DepthMask(false);
            gl.Enable(EnableCap.Blend);
            gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
            models.DrawFlat(batch, picture.View, 0, BehindColour with { W = alpha });
            gl.Disable(EnableCap.Blend);
            gl.DepthMask(true);
            gl.DepthFunc(DepthFunction.Less);
        }
        foreach (var batch in picture.Solids)
        {
            if (HowSeenBehind(batch) > 0)
                models.Draw(picture, batch);
        }
    }

    static float HowSeenBehind(in DrawBatch batch) => batch.Material.TryGet(PropertyNames.Behind, out var value) ? value.Vector.X : 0;

    void Clear(ScenePicture picture)
    {
        if (picture.Clear == ClearMode.Nothing)
            return;
        var colour = picture.Background;
        gl.ClearColor(colour.R, colour.G, colour.B, colour.A);
        gl.Clear(picture.Clear == ClearMode.Colour ? ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit : ClearBufferMask.DepthBufferBit);
        if (Math.Min(picture.Covered.Width, picture.Covered.Height) > LeastCovered)
            ClearCovered(picture);
    }

    /// <summary>Nothing is nearer than the depth that this leaves behind the interface, so nothing is painted there.</summary>
    void ClearCovered(ScenePicture picture)
    {
        const int margin = 3; // soft edges and glow look at their neighbours
        var (left, right) = ((int)picture.Covered.X + margin, (int)picture.Covered.Right - margin);
        var (top, bottom) = ((int)picture.Covered.Y + margin, (int)picture.Covered.Bottom - margin);
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor(left, picture.Height - bottom, (uint)(right - left), (uint)(bottom - top));
        gl.ClearColor(0, 0, 0, 1);
        gl.ClearDepth(0);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        gl.ClearDepth(1);
        gl.Disable(EnableCap.ScissorTest);
    }

    /// <summary>What stands still keeps its map from frame to frame.</summary>
    void DrawShadows(ScenePicture picture)
    {
        if (picture.StillShadowsChanged)
        {
            stillShadows.Begin(picture.ShadowSize);
            foreach (var batch in picture.StillShadows)
                picture.StillShadowsMissing |= !models.DrawFlat(batch, picture.SunView!.Value * ScenePicture.FullDepth, 0, Vector4.Zero);
        }
        var shadows = stillShadows;
        if (picture.MovingShadows.Count > 0)
        {
            shadows = allShadows;
            shadows.Begin(stillShadows);
            foreach (var batch in picture.MovingShadows)
                models.DrawFlat(batch, picture.SunView!.Value * ScenePicture.FullDepth, 0, Vector4.Zero);
        }
        shadows.Bind(GlPrograms.Shadows);
    }

    /// <summary>Last of the solid things, so that only the pixels nothing else covers are painted.</summary>
    void DrawSky(ScenePicture picture)
    {
        Matrix4x4.Invert(picture.View, out var fromScreen);
        models.SetCulling(null);
        sky.Use();
        sky.Set("uFromScreen", fromScreen);
        sky.Set("uEye", picture.Eye);
        sky.Set("uLow", picture.Light.SkyLow);
        sky.Set("uMiddle", picture.Light.SkyMiddle);
        sky.Set("uHigh", picture.Light.SkyHigh);
        gl.BindVertexArray(screenArray);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        programs.Forget();
    }

    void DrawClears(ScenePicture picture)
    {
        gl.Enable(EnableCap.Blend);
        foreach (var batch in picture.Clears)
        {
            if (batch.Material.Shader?.Blending == Blending.Add)
                gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.One, BlendingFactor.Zero, BlendingFactor.One);
            else
                gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
            if (batch.Mesh != null)
                models.Draw(picture, batch);
            else
                DrawParticles(picture, batch);
        }
        gl.Disable(EnableCap.Blend);
    }

    void DrawParticles(ScenePicture picture, in DrawBatch batch)
    {
        if (models.TextureOf(batch) is not { } texture)
            return;
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, texture.Name);
        models.SetCulling(null);
        gl.DepthMask(false);
        sprites.Draw(picture, batch.First, batch.Count, isSoft: batch.Material.MainTexture == null);
        gl.DepthMask(true);
        programs.Forget();
    }

    void SetJoints(ReadOnlySpan<Vector4> texels)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + GlPrograms.Joints);
        gl.BindTexture(TextureTarget.Texture2D, joints);
        int lines = texels.Length / ScenePicture.JointLine;
        if (lines > jointLines)
        {
            jointLines = lines * 2;
            gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba32f, ScenePicture.JointLine, (uint)jointLines, 0,
                PixelFormat.Rgba, PixelType.Float, ReadOnlySpan<float>.Empty);
        }
        if (lines > 0)
            gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, 0, ScenePicture.JointLine, (uint)lines, PixelFormat.Rgba, PixelType.Float, texels);
    }
}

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
