using Engine.Lua;

namespace Engine;

/// <summary>A picture that cameras and image effects draw into.</summary>
[LuaBound]
public sealed class RenderTexture : Texture
{
    public RenderTexture(int width, int height, int samples = 1)
    {
        (Width, Height, Samples) = (Math.Max(1, width), Math.Max(1, height), Math.Max(1, samples));
        Repeats = false;
    }

    public override int Width { get; }
    public override int Height { get; }

    /// <summary>More than 1 gives smooth edges.</summary>
    public int Samples { get; }

    public bool IsCreated { get; private set; }

    /// <summary>Takes the memory now; otherwise the first picture does.</summary>
    public bool Create()
    {
        IsCreated = !IsDestroyed;
        return IsCreated;
    }

    /// <summary>Gives the memory back; the texture can be used again.</summary>
    public void Release()
    {
        IsCreated = false;
        Draw.Painter?.Release(this);
    }
}
