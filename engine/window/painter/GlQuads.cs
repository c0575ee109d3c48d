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

/// <summary>Draws particles.</summary>
sealed unsafe class GlSprites
{
    readonly GL gl;
    readonly GlProgram program;
    readonly uint array, buffer;

    public GlSprites(GL gl)
    {
        this.gl = gl;
        program = new GlProgram(gl, "sprites.vert", "sprites.frag");
        array = gl.GenVertexArray();
        buffer = gl.GenBuffer();
    }

    public void Set(ReadOnlySpan<Sprite> sprites)
    {
        if (sprites.IsEmpty)
            return;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        gl.BufferData(BufferTargetARB.ArrayBuffer, sprites, BufferUsageARB.StreamDraw);
    }

    /// <param name="isSoft">A soft disc in place of the texture.</param>
    public void Draw(ScenePicture picture, int first, int count, bool isSoft)
    {
        var view = picture.View;
        program.Use();
        program.Set("uView", view);
        program.Set("uSoft", isSoft ? 1f : 0);
        // the first two columns of the view point right and up on the screen
        program.Set("uRight", Vector3.Normalize(new Vector3(view.M11, view.M21, view.M31)));
        program.Set("uUp", Vector3.Normalize(new Vector3(view.M12, view.M22, view.M32)));
        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        int start = first * sizeof(Sprite);
        Attribute(0, VertexAttribPointerType.Float, start);
        Attribute(1, VertexAttribPointerType.Float, start + 16);
        Attribute(2, VertexAttribPointerType.UnsignedByte, start + 32);
        gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, (uint)count);
    }

    void Attribute(uint number, VertexAttribPointerType type, int start)
    {
        gl.EnableVertexAttribArray(number);
        gl.VertexAttribPointer(number, 4, type, type == VertexAttribPointerType.UnsignedByte, (uint)sizeof(Sprite), start);
        gl.VertexAttribDivisor(number, 1);
    }
}
