namespace Engine.Windowed;

/// <summary>Parts of a program that are switched on only where they are needed.</summary>
[Flags]
enum Features { None, Skinned = 1, Holes = 2, Effects = 4, Shadows = 8, Terrain = 16 }
