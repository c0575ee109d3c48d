using Silk.NET.OpenGL;

namespace Engine.Windowed;

/// <summary>Draws batches of models, each with the program that its material needs.</summary>
sealed class GlModels(GL gl, GlTextures textures, GlMeshes meshes, GlPrograms programs)
{
    static readonly int[] Grounds = [.. Enumerable.Range(0, 4).Select(i => PropertyNames.Of($"_Ground{i}"))];

    /// <summary>False when the mesh or its picture is still on its way to the graphics card.</summary>
    public bool Draw(ScenePicture picture, in DrawBatch batch)
    {
        var main = Find(batch, PropertyNames.MainTexture);
        if (meshes.Get(batch.Mesh!) is not { } mesh || textures.Get(main.Texture) is not { } texture)
            return false;
        Bind(GlPrograms.Main, texture);
        var kind = batch.Material.Shader?.Program ?? ShaderProgram.Surface;
        if (kind is ShaderProgram.Overlay or ShaderProgram.Effect)
            DrawUnlit(picture, batch, mesh, kind == ShaderProgram.Overlay);
        else
            DrawLit(picture, batch, mesh, kind == ShaderProgram.Terrain);
        return true;
    }

    /// <summary>Draws in one colour, made thicker by <paramref name="grow"/>; for shadows only the depth counts.</summary>
    /// <param name="colour">None takes that of each instance.</param>
    public bool DrawFlat(in DrawBatch batch, in Matrix4x4 view, float grow, Vector4? colour, TriangleFace hidden = TriangleFace.Back)
    {
        if (meshes.Get(batch.Mesh!) is not { } mesh)
            return false;
        var program = programs.Flat(FeaturesOf(batch), mesh.Influences);
        program.Set("uView", view);
        program.Set("uGrow", grow);
        program.Set("uFlatColour", colour ?? default);
        program.Set("uOwnColour", colour == null ? 1f : 0);
        if (batch.HasHoles)
        {
            if (textures.Get(Find(batch, PropertyNames.MainTexture).Texture) is not { } texture)
                return false;
            Bind(GlPrograms.Main, texture);
        }
        SetCulling(batch.HasHoles ? null : hidden);
        meshes.Draw(mesh, PartOf(mesh, batch), batch.First, batch.Count);
        return true;
    }

    public void SetCulling(TriangleFace? hidden)
    {
        if (hidden == null)
        {
            gl.Disable(EnableCap.CullFace);
            return;
        }
        gl.Enable(EnableCap.CullFace);
        gl.CullFace(hidden.Value);
    }

    public GlTexture? TextureOf(in DrawBatch batch) => textures.Get(Find(batch, PropertyNames.MainTexture).Texture);

    void DrawLit(ScenePicture picture, in DrawBatch batch, GlMeshes.Entry mesh, bool isTerrain)
    {
        var features = FeaturesOf(batch) | (picture.SunView != null ? Features.Shadows : 0) | (isTerrain ? Features.Terrain : 0);
        var program = programs.Surface(features, mesh.Influences, picture);
        if (batch.HasHoles)
        {
            program.Set("uWind", batch.Material.TryGet(PropertyNames.Wind, out var wind) ? wind.Vector.X : 0f);
            program.Set("uSmoothHoles", Quality.AntiAliasing > 1 ? 1f : 0);
            SetCoverage(Quality.AntiAliasing > 1);
        }
        if (batch.HasEffects)
        {
            var stone = Find(batch, PropertyNames.StoneTexture);
            Bind(GlPrograms.Stone, textures.Get(stone.Texture) ?? textures.White);
            program.Set("uStoneScale", new Vector2(stone.Vector.X, stone.Vector.Y));
        }
        for (int i = 0; i < Grounds.Length && isTerrain; i++)
        {
            var ground = Find(batch, Grounds[i]);
            Bind(GlPrograms.Terrain + i, textures.Get(ground.Texture) ?? textures.White);
            program.Set(GroundScales[i], new Vector2(ground.Vector.X, ground.Vector.Y));
        }
        bool isOneSided = !batch.HasHoles || batch.Material.TryGet(PropertyNames.OneSided, out var sides) && sides.Vector.X > 0;
        SetCulling(isOneSided ? TriangleFace.Back : null);
        meshes.Draw(mesh, PartOf(mesh, batch), batch.First, batch.Count);
        if (batch.HasHoles)
            SetCoverage(false);
    }

    /// <summary>Whether alpha tells how many points of a pixel are painted.</summary>
    void SetCoverage(bool on)
    {
        foreach (var part in (ReadOnlySpan<EnableCap>)[EnableCap.SampleAlphaToCoverage, EnableCap.SampleAlphaToOne])
        {
            if (on)
                gl.Enable(part);
            else
                gl.Disable(part);
        }
    }

    /// <param name="isOverlay">Lies on another surface, and is drawn a little nearer so that they don't flicker through each other.</param>
    void DrawUnlit(ScenePicture picture, in DrawBatch batch, GlMeshes.Entry mesh, bool isOverlay)
    {
        var program = programs.Unlit(FeaturesOf(batch) & Features.Skinned, mesh.Influences);
        program.Set("uView", picture.View);
        SetCulling(null);
        gl.DepthMask(batch.Material.Shader!.Blending == Blending.None);
        if (isOverlay)
        {
            gl.Enable(EnableCap.PolygonOffsetFill);
            gl.PolygonOffset(-2, -8);
        }
        meshes.Draw(mesh, PartOf(mesh, batch), batch.First, batch.Count);
        gl.Disable(EnableCap.PolygonOffsetFill);
        gl.DepthMask(true);
    }

    void Bind(int unit, GlTexture texture)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, texture.Name);
    }

    static readonly string[] GroundScales = [.. Enumerable.Range(0, 4).Select(i => $"uGroundScale[{i}]")];

    static MeshPart PartOf(GlMeshes.Entry mesh, in DrawBatch batch) =>
        batch.Simpler > 0 && mesh.Simpler.Length > 0 ? mesh.Simpler[Math.Min(batch.Simpler, mesh.Simpler.Length) - 1] : batch.Mesh!.Parts[batch.Part];

    static Features FeaturesOf(in DrawBatch batch) =>
        (batch.IsSkinned ? Features.Skinned : 0) | (batch.HasHoles ? Features.Holes : 0) | (batch.HasEffects ? Features.Effects : 0);

    static PropertyValue Find(in DrawBatch batch, int property) =>
        batch.Overrides != null && batch.Overrides.Values.TryGet(property, out var value) || batch.Material.TryGet(property, out value)
            ? value
            : new PropertyValue(property, PropertyKind.Texture, PropertyValue.WholeTexture);
}
