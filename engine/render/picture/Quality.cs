using Engine.Lua;

namespace Engine;

/// <summary>How much is drawn.</summary>
[LuaBound]
public static class Quality
{
    /// <summary>0 the least, 2 the most.</summary>
    public static int Level { get; private set; } = 2;

    /// <summary>Points taken in each pixel, for smooth edges; 0 and 1 take one.</summary>
    public static int AntiAliasing { get; set; }

    /// <summary>Whether far things fade into the mist of their scene.</summary>
    public static bool Fog { get; set; } = true;

    /// <param name="expensive">Also what takes a moment to change: smooth edges, where a graphics card draws them.</param>
    public static void SetLevel(int level, bool expensive = true)
    {
        Level = Math.Clamp(level, 0, 2);
        if (expensive && Draw.Painter?.IsSoftware != true)
            AntiAliasing = Level * 2;
    }

    internal static void Reset() => (Level, AntiAliasing, Fog) = (2, 0, true);
}
