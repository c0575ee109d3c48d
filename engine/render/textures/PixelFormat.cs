using Engine.Lua;

namespace Engine;

/// <summary>What a pixel keeps. In memory every texture has four bytes a pixel; formats without alpha read it as full.</summary>
[LuaBound]
public enum PixelFormat { Rgba, Rgb, Alpha }
