using Engine.Lua;

namespace Engine;

/// <summary>Shows a mesh that a skeleton moves. The pose comes from the animator on this object or the nearest one above.</summary>
[InContent, LuaBound]
public sealed class SkinnedView : ModelView
{
    private protected override float Reach => 0.3f;
}
