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
