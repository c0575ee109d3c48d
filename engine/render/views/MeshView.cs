using Engine.Lua;

namespace Engine;

/// <summary>Shows a mesh where the object stands. Equal meshes with equal textures are drawn together, however many there are.</summary>
[InContent, LuaBound]
public sealed class MeshView : ModelView
{
    private protected override float Stretch => 0;
}
