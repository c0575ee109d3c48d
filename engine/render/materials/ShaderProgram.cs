namespace Engine;

/// <summary>What the graphics card runs for a shader. Many shaders share one.</summary>
public enum ShaderProgram
{
    /// <summary>Lit by sun and sky, with shadows and fog.</summary>
    Surface,

    /// <summary>A flat colour over everything behind it.</summary>
    Overlay,

    /// <summary>A texture that shines by itself: effects.</summary>
    Effect,

    /// <summary>Ground that blends four textures.</summary>
    Terrain,

    /// <summary>Passes the picture on.</summary>
    Copy,

    /// <summary>Closing eyelids with a straight edge.</summary>
    Blink,

    /// <summary>The same with round ones.</summary>
    BlinkCurved,
}
