using Engine.UI;
using Silk.NET.OpenGL;

namespace Engine.Windowed;

/// <summary>Draws the interface: each run of quads is one call.</summary>
sealed unsafe class GlQuads
{
    readonly GL gl;
    readonly GlTextures textures;
    readonly GlProgram plain, filtered, masked;
    readonly uint array, buffer;

    public GlQuads(GL gl, GlTextures textures)
    {
        (this.gl, this.textures) = (gl, textures);
        plain = new GlProgram(gl, "quads.vert", "quads.frag");
        filtered = new GlProgram(gl, "quads.vert", "quads.frag", "FILTER");
        masked = new GlProgram(gl, "quads.vert", "quads.frag", "MASK");
        array = gl.GenVertexArray();
        buffer = gl.GenBuffer();
    }

    public void Draw(ReadOnlySpan<Quad> quads, ReadOnlySpan<QuadRun> runs, in Matrix4x4 toClip, bool inScene, Matrix4x4? toMask = null)
    {
        if (quads.IsEmpty)
            return;
        if (inScene)
            gl.Enable(EnableCap.DepthTest);
        else
            gl.Disable(EnableCap.DepthTest);
        gl.DepthMask(false);
        gl.Disable(EnableCap.CullFace);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        gl.BufferData(BufferTargetARB.ArrayBuffer, quads, BufferUsageARB.StreamDraw);
        gl.ActiveTexture(TextureUnit.Texture0);
        GlProgram? current = null;
        foreach (var run in runs)
        {
            var program = toMask != null ? masked : run.Filter == null ? plain : filtered;
            if (program != current)
            {
                program.Use();
                program.Set("uToClip", toClip);
                if (toMask != null)
                    program.Set("uToMask", toMask.Value);
                current = program;
            }
            if (program == filtered)
            {
                program.Set("uFilter", run.Filter!.Matrix);
                program.Set("uOffset", run.Filter.Offset);
            }
            var texture = textures[run.Texture];
            gl.BindTexture(TextureTarget.Texture2D, texture.Name);
            program.Set("uTextureSize", new Vector2(texture.Width, texture.Height));
            PointTo(run.First);
            gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, (uint)run.Count);
        }
        gl.Disable(EnableCap.Blend);
        gl.DepthMask(true);
    }

    void PointTo(int first)
    {
        int start = first * sizeof(Quad), colours = start + 2 * sizeof(Rect);
        Attribute(0, VertexAttribPointerType.Float, start);
        Attribute(1, VertexAttribPointerType.Float, start + sizeof(Rect));
        Attribute(2, VertexAttribPointerType.UnsignedByte, colours);
        Attribute(3, VertexAttribPointerType.UnsignedByte, colours + sizeof(Colour32));
    }

    void Attribute(uint number, VertexAttribPointerType type, int offset)
    {
        gl.EnableVertexAttribArray(number);
        gl.VertexAttribPointer(number, 4, type, type == VertexAttribPointerType.UnsignedByte, (uint)sizeof(Quad), offset);
        gl.VertexAttribDivisor(number, 1);
    }
}
