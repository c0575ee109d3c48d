using Silk.NET.OpenGL;

namespace Engine.Windowed;

using PixelFormat = Silk.NET.OpenGL.PixelFormat;

/// <summary>Draws what a camera sees: shadows, solid things, figures with their ink lines, sky, clear things.</summary>
sealed class GlScene
{
    const int JointUnit = 1, StillUnit = 2, MovingUnit = 3, StoneUnit = 4;

    static readonly Vector4 InkColour = new(0.16f, 0.11f, 0.13f, 1);

    readonly GL gl;
    readonly GlTextures textures;
    readonly GlMeshes meshes;
    readonly GlPrograms programs;
    readonly GlShadowMap stillShadows, movingShadows;
    readonly GlProgram sky;
    readonly uint screenArray, joints;
    int jointLines;

    public GlScene(GL gl, GlTextures textures, GlMeshes meshes, bool isSoftware)
    {
        (this.gl, this.textures, this.meshes) = (gl, textures, meshes);
        programs = new GlPrograms(gl, isSoftware);
        (stillShadows, movingShadows) = (new GlShadowMap(gl), new GlShadowMap(gl));
        sky = new GlProgram(gl, "screen.vert", "sky.frag");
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
        SetJoints(picture.Joints);
        gl.Enable(EnableCap.DepthTest);
        gl.DepthMask(true);
        gl.Disable(EnableCap.Blend);
        if (picture.SunView != null)
            DrawShadows(picture);

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        gl.Viewport(0, 0, (uint)picture.Width, (uint)picture.Height);
        if (picture.Clip is { } clip)
        {
            gl.Enable(EnableCap.ScissorTest);
            gl.Scissor((int)clip.X, picture.Height - (int)clip.Bottom, (uint)MathF.Ceiling(clip.Width), (uint)MathF.Ceiling(clip.Height));
        }
        Clear(picture);
        programs.BeginPicture();
        foreach (var batch in picture.Solids)
            DrawBatch(picture, batch);
        if (picture.Ink > 0)
            DrawInk(picture);
        if (picture.Clear == ClearMode.Sky)
            DrawSky(picture);
        if (picture.Clears.Count > 0)
            DrawClears(picture);
        gl.Disable(EnableCap.CullFace);
        gl.Disable(EnableCap.ScissorTest);
    }

    void Clear(ScenePicture picture)
    {
        if (picture.Clear == ClearMode.Nothing)
            return;
        var colour = picture.Background;
        gl.ClearColor(colour.R, colour.G, colour.B, colour.A);
        gl.Clear(picture.Clear == ClearMode.Colour ? ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit : ClearBufferMask.DepthBufferBit);
    }

    /// <summary>What stands still keeps its map from frame to frame.</summary>
    void DrawShadows(ScenePicture picture)
    {
        if (picture.StillShadowsChanged)
        {
            stillShadows.Begin(picture.ShadowSize);
            foreach (var batch in picture.StillShadows)
                DrawFlat(batch, picture.SunView!.Value * ScenePicture.FullDepth, 0, default);
        }
        if (picture.MovingShadows.Count > 0)
        {
            movingShadows.Begin(picture.ShadowSize);
            foreach (var batch in picture.MovingShadows)
                DrawFlat(batch, picture.MovingSunView * ScenePicture.FullDepth, 0, default);
        }
        stillShadows.Bind(StillUnit);
        movingShadows.Bind(MovingUnit);
    }

    void DrawBatch(ScenePicture picture, in DrawBatch batch)
    {
        if (meshes.Get(batch.Mesh) is not { } mesh || textures.Get(Find(batch, PropertyNames.MainTexture).Texture) is not { } texture)
            return;
        bool hasHoles = batch.HasHoles;
        var features = (batch.IsSkinned ? Features.Skinned : 0) | (hasHoles ? Features.Holes : 0)
            | (batch.HasEffects ? Features.Effects : 0) | (picture.SunView != null ? Features.Shadows : 0);
        var program = programs.Surface(features, mesh.Influences, picture);
        SetCulling(hasHoles ? null : TriangleFace.Back);
        Bind(0, texture);
        if (batch.HasEffects)
        {
            var stone = Find(batch, PropertyNames.StoneTexture);
            Bind(StoneUnit, textures.Get(stone.Texture) ?? textures.White);
            program.Set("uStoneScale", new Vector2(stone.Vector.X, stone.Vector.Y));
        }
        meshes.Draw(mesh, batch.Mesh.Parts[batch.Part], batch.First, batch.Count);
    }

    /// <summary>The figures again, a little thicker and only their far sides: what looks out is the line.</summary>
    void DrawInk(ScenePicture picture)
    {
        foreach (var batch in picture.Solids)
        {
            if (batch.IsSkinned)
                DrawFlat(batch, picture.View, picture.Ink, InkColour, TriangleFace.Front);
        }
    }

    void DrawFlat(in DrawBatch batch, in Matrix4x4 view, float grow, Vector4 colour, TriangleFace? hidden = TriangleFace.Back)
    {
        if (meshes.Get(batch.Mesh) is not { } mesh)
            return;
        bool hasHoles = batch.HasHoles;
        var features = (batch.IsSkinned ? Features.Skinned : 0) | (hasHoles ? Features.Holes : 0) | (batch.HasEffects ? Features.Effects : 0);
        var program = programs.Flat(features, mesh.Influences);
        program.Set("uView", view);
        program.Set("uGrow", grow);
        program.Set("uFlatColour", colour);
        if (hasHoles)
            Bind(0, textures.Get(Find(batch, PropertyNames.MainTexture).Texture) ?? textures.White);
        SetCulling(hasHoles ? null : hidden);
        meshes.Draw(mesh, batch.Mesh.Parts[batch.Part], batch.First, batch.Count);
    }

    /// <summary>Last of the solid things, so that only the pixels nothing else covers are painted.</summary>
    void DrawSky(ScenePicture picture)
    {
        Matrix4x4.Invert(picture.View, out var fromScreen);
        SetCulling(null);
        sky.Use();
        sky.Set("uFromScreen", fromScreen);
        sky.Set("uEye", picture.Eye);
        sky.Set("uLow", picture.Light.SkyLow);
        sky.Set("uMiddle", picture.Light.SkyMiddle);
        sky.Set("uHigh", picture.Light.SkyHigh);
        gl.BindVertexArray(screenArray);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        programs.BeginPicture();
    }

    void DrawClears(ScenePicture picture)
    {
        gl.Enable(EnableCap.Blend);
        foreach (var batch in picture.Clears)
        {
            var blending = batch.Material.Shader?.Blending ?? Blending.Mix;
            if (blending == Blending.Add)
                gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.One, BlendingFactor.Zero, BlendingFactor.One);
            else
                gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
            DrawBatch(picture, batch);
        }
        gl.Disable(EnableCap.Blend);
    }

    void SetJoints(ReadOnlySpan<Vector4> texels)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + JointUnit);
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

    void Bind(int unit, GlTexture texture)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, texture.Name);
    }

    void SetCulling(TriangleFace? hidden)
    {
        if (hidden == null)
        {
            gl.Disable(EnableCap.CullFace);
            return;
        }
        gl.Enable(EnableCap.CullFace);
        gl.CullFace(hidden.Value);
    }

    static PropertyValue Find(in DrawBatch batch, int property) =>
        batch.Overrides != null && batch.Overrides.Values.TryGet(property, out var value) || batch.Material.TryGet(property, out value)
            ? value
            : new PropertyValue(property, PropertyKind.Texture, PropertyValue.WholeTexture);
}
