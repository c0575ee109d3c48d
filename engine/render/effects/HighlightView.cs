using Engine.Lua;

namespace Engine;

/// <summary>On a camera, it draws the outlines of all highlighted objects that the camera sees.</summary>
[InContent, LuaBound]
public sealed class HighlightView : Component
{
    /// <summary>How much of the colour also lies on the object itself.</summary>
    public float FillAlpha;

    /// <summary>How often the glow is spread.</summary>
    public int Iterations = 2;

    /// <summary>In pixels: how far the glow goes at once, and how much farther each time.</summary>
    public float BlurMinSpread = 0.65f, BlurSpread = 0.25f;

    public float BlurIntensity = 0.3f;

    /// <summary>Ways in which the glow spreads: 0 diagonally, 1 along the edges of the screen, 2 both.</summary>
    public int BlurDirections;
}
