using Engine.Lua;

namespace Engine;

/// <summary>On a camera, it lets bright things shine beyond their edges.</summary>
[InContent, LuaBound]
public sealed class Bloom : Component
{
    /// <summary>How bright something must be.</summary>
    public float Threshold = 0.8f;

    public float Intensity = 0.6f;
}
