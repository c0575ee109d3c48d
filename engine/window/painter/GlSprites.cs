using Silk.NET.OpenGL;

namespace Engine.Windowed;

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
