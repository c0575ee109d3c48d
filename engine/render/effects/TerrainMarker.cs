using Engine.Lua;

namespace Engine;

/// <summary>Marks ground whose material blends four textures.</summary>
[InContent, LuaBound]
public sealed class TerrainMarker : Component;
