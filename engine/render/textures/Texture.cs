using Engine.Lua;

namespace Engine;

/// <summary>A picture that materials, image effects and the interface can show.</summary>
[LuaBound]
public abstract class Texture : EngineObject
{
    public abstract int Width { get; }
    public abstract int Height { get; }

    /// <summary>Repeats beyond its edges; otherwise the edge goes on.</summary>
    public bool Repeats { get; set; } = true;

    /// <summary>Blends between pixels; otherwise they stay squares.</summary>
    public bool IsSmooth { get; set; } = true;

    /// <summary>What the painter made of it: 0 until it has been drawn.</summary>
    internal int Handle { get; set; }

    /// <summary>Another number after each change of the pixels.</summary>
    internal int Version { get; private protected set; } = 1;

    protected override void Destroy()
    {
        base.Destroy();
        Draw.Painter?.Release(this);
    }
}
