using Engine.Lua;

namespace Engine;

/// <summary>Marks cameras of scenes that were made for glare on the lens. Nothing is drawn for it.</summary>
[InContent, LuaBound]
public sealed class LensFlare : Component;
