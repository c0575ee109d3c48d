using Silk.NET.OpenGL;

namespace Engine.Windowed;

/// <summary>What the graphics card keeps of a texture. One that is drawn into also has framebuffers.</summary>
sealed class GlTexture(uint name, int width, int height)
{
    public uint Name { get; } = name;
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>Of the pixels that were last uploaded.</summary>
    public int Version { get; set; }

    /// <summary>The picture it shows, unless somebody else looks after it.</summary>
    public WeakReference<Texture>? Owner { get; set; }

    public GlTarget? Target { get; set; }

    /// <summary>Where its picture is drawn with several points a pixel.</summary>
    public GlTarget? Sampled;
}
