using Engine.Lua;

namespace Engine;

/// <summary>What a camera puts into its picture before it draws.</summary>
[LuaBound]
public enum ClearMode { Sky, Colour, Depth, Nothing }
