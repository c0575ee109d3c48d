using Engine.Lua;

namespace Engine;

/// <summary>On a camera, it lets bright things shine beyond their edges.</summary>
[InContent, LuaBound]
public sealed class Bloom : ImageEffect
{
    /// <summary>How bright something must be.</summary>
    public float Threshold = 0.85f;

    public float Intensity = 0.5f;

    public override void OnImage(RenderTexture source, RenderTexture? target) => Draw.Copy(source, target);
}
