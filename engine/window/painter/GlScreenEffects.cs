using Silk.NET.OpenGL;

namespace Engine.Windowed;

/// <summary>Draws a whole picture into another, through the program of a material.</summary>
sealed class GlScreenEffects
{
    readonly GL gl;
    readonly GlProgram copy, blink, smooth;
    readonly uint screenArray;

    public GlScreenEffects(GL gl)
    {
        this.gl = gl;
        copy = new GlProgram(gl, "screen.vert", "copy.frag");
        blink = new GlProgram(gl, "screen.vert", "blink.frag");
        smooth = new GlProgram(gl, "screen.vert", "smooth.frag");
        screenArray = gl.GenVertexArray();
    }

    /// <summary>Draws a picture of the same size with softer edges.</summary>
    public void Smooth(GlTexture source)
    {
        smooth.Use();
        smooth.Set("uTexture", 0);
        smooth.Set("uDepth", 1);
        gl.ActiveTexture(TextureUnit.Texture1);
        gl.BindTexture(TextureTarget.Texture2D, source.Target!.Depth);
        Fill(source);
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

    void Fill(GlTexture source, bool blends = false)
    {
        gl.Disable(EnableCap.DepthTest);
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
